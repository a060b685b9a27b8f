import type { Size } from '#platform/util/geometry'

/** Size of a PNG or JPEG, read from the head of its file. */
export function pictureSize(bytes: Uint8Array, name: string): Size {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  if (bytes.length >= 24 && view.getUint32(0) === 0x89504e47) return { width: view.getUint32(16), height: view.getUint32(20) }
  if (bytes.length >= 4 && view.getUint16(0) === 0xffd8) {
    let at = 2
    while (at + 9 < bytes.length) {
      const marker = view.getUint16(at)
      // The frame headers, without the tables that share their range of numbers.
      if (marker >= 0xffc0 && marker <= 0xffcf && marker !== 0xffc4 && marker !== 0xffc8 && marker !== 0xffcc) {
        return { width: view.getUint16(at + 7), height: view.getUint16(at + 5) }
      }
      at += 2 + view.getUint16(at + 2)
    }
  }
  throw new Error(`${name} is no picture that can be read`)
}
