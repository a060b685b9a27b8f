import { assets } from '#platform/engine/assets/assets'
import { phoneFiles } from '#platform/engine/files'
import type { Texture } from '#platform/engine/render/Texture'

const IN_PACKAGE = '@assets/bin/Data/splash.png'
const COPY = 'splashImg.png'

/** Loads the splash picture of the app's package. null: there is none, or it can't be read. */
export function loadHostSplash(): Promise<Texture | null> {
  const bytes = readSplash()
  if (!bytes) return Promise.resolve(null)
  // The picture needs a URL, because the page can't read the phone's files directly.
  const url = URL.createObjectURL(new Blob([bytes.slice()]))
  return new Promise((done) => {
    assets.loadRemoteImage(url, (error, texture) => {
      URL.revokeObjectURL(url)
      if (error) {
        console.error('闪屏加载异常：', error)
        // The copy may be incomplete. The next start makes a new one.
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
