/*
 * Writes a bitmap as a PNG file. Its rows are filtered and then deflated as one stream, and the
 * result is wrapped in chunks behind the PNG signature. The header chunk has to come first and the
 * empty IEND last.
 */
import { promisify } from 'node:util'
import { crc32, deflate } from 'node:zlib'

/** Pixels with straight alpha, four bytes each, top row first. */
export interface Bitmap {
  width: number
  height: number
  data: Uint8Array
}

const pack = promisify<Uint8Array, { level: number }, Buffer>(deflate)

/**
 * The length counts only the data, but the checksum covers the type's letters too.
 */
function chunk(type: string, data: Uint8Array): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  const ends = Buffer.alloc(8)
  ends.writeUInt32BE(data.length, 0)
  ends.writeUInt32BE(crc32(body), 4)
  return Buffer.concat([ends.subarray(0, 4), body, ends.subarray(4)])
}

/** Every row as its difference from the one above, which suits gradients that run downwards. */
function filtered({ width, height, data }: Bitmap): Uint8Array {
  const length = width * 4
  const rows = new Uint8Array((length + 1) * height)
  for (let y = 0; y < height; y++) {
    const to = y * (length + 1)
    const from = y * length
    // Each row begins with its filter type: 0 for none, since the first row has nothing above it,
    // or 2 for Up.
    rows[to] = y === 0 ? 0 : 2
    // The byte array wraps differences modulo 256, and readers add them back the same way: 10
    // below 250 is stored as 16.
    for (let x = 0; x < length; x++) rows[to + 1 + x] = data[from + x] - (y === 0 ? 0 : data[from - length + x])
  }
  return rows
}

export async function encodePng(bitmap: Bitmap): Promise<Uint8Array> {
  const head = Buffer.alloc(13)
  head.writeUInt32BE(bitmap.width, 0)
  head.writeUInt32BE(bitmap.height, 4)
  head.set([8, 6, 0, 0, 0], 8)
  const body = await pack(filtered(bitmap), { level: 6 })
  return Buffer.concat([Buffer.from('89504e470d0a1a0a', 'hex'), chunk('IHDR', head), chunk('IDAT', body), chunk('IEND', new Uint8Array())])
}
