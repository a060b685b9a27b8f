/**
 * Computes MD5 digests. `md5` encodes text and hands it to `md5Bytes`, which pads a copy of the
 * input to whole 64-byte blocks, mixes each block into four 32-bit words and prints those as hex.
 */
const SHIFTS = [7, 12, 17, 22, 5, 9, 14, 20, 4, 11, 16, 23, 6, 10, 15, 21]
const SINES = Uint32Array.from({ length: 64 }, (_, i) => Math.floor(Math.abs(Math.sin(i + 1)) * 2 ** 32))

/** MD5 of a text's UTF-8 bytes, as 32 lower-case hex digits. */
export function md5(text: string): string {
  return md5Bytes(new TextEncoder().encode(text))
}

export function md5Bytes(bytes: Uint8Array): string {
  // Leaves room for the 0x80 byte and the 8-byte length: 55 bytes fit into one block, while 56
  // need two.
  const padded = new Uint8Array((((bytes.length + 8) >> 6) + 1) << 6)
  padded.set(bytes)
  padded[bytes.length] = 0x80
  const view = new DataView(padded.buffer)
  // The length in bits, low word first. The shift keeps the low 32 bits, and the division below
  // gives the high ones.
  view.setUint32(padded.length - 8, (bytes.length << 3) >>> 0, true)
  view.setUint32(padded.length - 4, Math.floor(bytes.length / 2 ** 29), true)

  const state = new Uint32Array([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476])
  for (let block = 0; block < padded.length; block += 64) {
    let [a, b, c, d] = state
    for (let i = 0; i < 64; i++) {
      const round = i >> 4
      let mix: number
      let word: number
      if (round === 0) {
        mix = (b & c) | (~b & d)
        word = i
      } else if (round === 1) {
        mix = (d & b) | (~d & c)
        word = (5 * i + 1) & 15
      } else if (round === 2) {
        mix = b ^ c ^ d
        word = (3 * i + 5) & 15
      } else {
        mix = c ^ (b | ~d)
        word = (7 * i) & 15
      }
      const sum = (a + mix + SINES[i] + view.getUint32(block + word * 4, true)) | 0
      const shift = SHIFTS[round * 4 + (i & 3)]
      a = d
      d = c
      c = b
      b = (b + ((sum << shift) | (sum >>> (32 - shift)))) | 0
    }
    // The typed array wraps each sum to 32 bits.
    state[0] += a
    state[1] += b
    state[2] += c
    state[3] += d
  }
  const out = new DataView(new ArrayBuffer(16))
  state.forEach((word, i) => {
    out.setUint32(i * 4, word, true)
  })
  return Array.from(new Uint8Array(out.buffer), (byte) => byte.toString(16).padStart(2, '0')).join('')
}
