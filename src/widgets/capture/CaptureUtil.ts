import { Config } from '#common/Config'
import { android, ios } from '#framework/host/calls'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { app } from '#platform/engine/App'
import { captureNode } from '#platform/engine/render/capture'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Offers a picture of the component to the apps that share. */
export function sharePicture(component: FuiComponent, answered: (isShared: boolean) => unknown): void {
  OpenTarnApi.shareImage('', pictureOf(component), answered)
}

/** The path of a file on phones, the picture itself in a browser. */
function pictureOf(component: FuiComponent): string {
  if (!app.isNative) return CaptureUtil.captrueToBase64(component)
  const path = `${OpenTarnApi.getExternalFilesDir()}/shareImg`
  CaptureUtil.captrueToFile(component, path)
  return path
}

/** Pictures of a component. */
export class CaptureUtil {
  /** A JPEG as a data address; "" where there is no page to make one. */
  static captrueToBase64(component: FuiComponent): string {
    const { page } = app.ports
    if (!page) return ''
    const { pixels, width, height } = capture(component)
    const rows = new Uint8Array(pixels.length)
    const length = width * 4
    for (let row = 0; row < height; row++) rows.set(pixels.subarray(row * length, (row + 1) * length), (height - 1 - row) * length)
    // The pixels were blended with black already; with their alpha the page would darken them once more.
    for (let alpha = 3; alpha < rows.length; alpha += 4) rows[alpha] = 255
    return page.jpegDataUrl(rows, width, height)
  }

  /** Phones: writes the bare pixels, bottom row first, and has the host make a picture of them. */
  static captrueToFile(component: FuiComponent, path: string): void {
    const { pixels, width, height } = capture(component)
    const file = Config.isAndroid ? `${path}.jpg` : path
    if (!app.ports.files?.writeBytes(file, pixels)) {
      console.error(`CaptureUtil: ${file} cannot be written`)
      return
    }
    android('ShareModule', 'convertRGBAImageFile', 'void', file, width, height)
    ios('ZKIOSPlugin', 'ConvertRGBAImageFile:andWidth:andHeight:', 'void', file, width, height)
  }
}

function capture(component: FuiComponent): { pixels: Uint8Array; width: number; height: number } {
  const picture = captureNode(component.node)
  const pixels = picture.readPixels()
  picture.destroy()
  return { pixels, width: picture.width, height: picture.height }
}
