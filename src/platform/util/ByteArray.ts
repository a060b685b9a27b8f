const decoder = new TextDecoder()

/** Up to this length, text is decoded faster by joining characters than by a `TextDecoder`. */
const SHORT = 16

/** Decodes a part of the bytes without copying them. Invalid sequences give replacement characters. */
export function utf8(bytes: Uint8Array, from: number, to: number): string {
  return shortText(bytes, from, to) ?? decoder.decode(bytes.subarray(from, to))
}

function shortText(bytes: Uint8Array, from: number, to: number): string | null {
  if (to - from > SHORT || to > bytes.length) return null
  let text = ''
  for (let i = from; i < to; i++) {
    if (bytes[i] > 127) return null
    text += String.fromCharCode(bytes[i])
  }
  return text
}

/** Reads numbers and texts one after another from bytes, which it doesn't copy. */
export class ByteArray {
  position = 0
  endian: 'big' | 'little' = 'big'
  private readonly bytes: Uint8Array
  private readonly view: DataView

  constructor(bytes: Uint8Array) {
    this.bytes = bytes
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  }

  get length(): number {
    return this.bytes.length
  }

  readByte(): number {
    return this.view.getInt8(this.take(1))
  }

  readUnsignedByte(): number {
    return this.view.getUint8(this.take(1))
  }

  readShort(): number {
    return this.view.getInt16(this.take(2), this.endian === 'little')
  }

  readUnsignedShort(): number {
    return this.view.getUint16(this.take(2), this.endian === 'little')
  }

  readInt(): number {
    return this.view.getInt32(this.take(4), this.endian === 'little')
  }

  readUnsignedInt(): number {
    return this.view.getUint32(this.take(4), this.endian === 'little')
  }

  /** A 16-bit length in bytes, then UTF-8. */
  readUTF(): string {
    return this.readUTFBytes(this.readUnsignedShort())
  }

  readUTFBytes(length: number): string {
    const from = this.take(length)
    return utf8(this.bytes, from, from + length)
  }

  readBytes(length: number): Uint8Array {
    const from = this.take(length)
    return this.bytes.subarray(from, from + length)
  }

  private take(count: number): number {
    const from = this.position
    if (count < 0 || from + count > this.bytes.length) {
      throw new RangeError(`reading ${count} bytes at ${from} of ${this.bytes.length}`)
    }
    this.position = from + count
    return from
  }
}
