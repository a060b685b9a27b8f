import type { Size } from '#platform/util/geometry'

/** Reads the size of a PNG, JPEG or WebP file from its header. */
export function pictureSize(bytes: Uint8Array, name: string): Size {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  if (bytes.length >= 24 && view.getUint32(0) === 0x89504e47) return { width: view.getUint32(16), height: view.getUint32(20) }
  if (bytes.length >= 30 && view.getUint32(8) === 0x57454250) return webpSize(view)
  if (bytes.length >= 4 && view.getUint16(0) === 0xffd8) {
    let at = 2
    while (at + 9 < bytes.length) {
      const marker = view.getUint16(at)
      // Markers of frame headers. The three left out are in the same range, but mark tables.
      if (marker >= 0xffc0 && marker <= 0xffcf && marker !== 0xffc4 && marker !== 0xffc8 && marker !== 0xffcc) {
        return { width: view.getUint16(at + 7), height: view.getUint16(at + 5) }
      }
      at += 2 + view.getUint16(at + 2)
    }
  }
  throw new Error(`${name} is no picture that can be read`)
}

/** The first chunk is "VP8X" (with extras such as alpha), "VP8L" (lossless) or "VP8 " (lossy). */
function webpSize(view: DataView): Size {
  const bits = (at: number, count: number, skip = 0) => (view.getUint32(at, true) >>> skip) & (2 ** count - 1)
  const kind = String.fromCharCode(view.getUint8(15))
  if (kind === 'X') return { width: bits(24, 24) + 1, height: bits(26, 24, 8) + 1 }
  if (kind === 'L') return { width: bits(21, 14) + 1, height: bits(21, 14, 14) + 1 }
  return { width: bits(26, 14), height: bits(26, 14, 16) }
}
