import { assets } from '#platform/engine/assets/assets'
import { phoneFiles } from '#platform/engine/files'
import type { Texture } from '#platform/engine/render/Texture'

const IN_PACKAGE = '@assets/bin/Data/splash.png'
const COPY = 'splashImg.png'

/** The splash of the app's own package; null when it has none, or a broken one. */
export function loadHostSplash(): Promise<Texture | null> {
  const bytes = readSplash()
  if (!bytes) return Promise.resolve(null)
  // The file gets an address, because the page cannot read the phone's files directly.
  const url = URL.createObjectURL(new Blob([bytes.slice()]))
  return new Promise((done) => {
    assets.loadRemoteImage(url, (error, texture) => {
      URL.revokeObjectURL(url)
      if (error) {
        console.error('闪屏加载异常：', error)
        // The copy may have been cut off while it was written: the next start makes another one.
        phoneFiles().remove(phoneFiles().writablePath + COPY)
      }
      done(texture)
    })
  })
}

function readSplash(): Uint8Array | null {
  const files = phoneFiles()
  const copy = files.writablePath + COPY
  if (files.exists(copy)) return files.readBytes(copy)
  const bytes = files.readBytes(IN_PACKAGE)
  if (bytes) files.writeBytes(copy, bytes)
  return bytes
}
