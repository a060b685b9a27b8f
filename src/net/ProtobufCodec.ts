import { Protocol } from '#net/Protocol'

/** A reader's position in its bytes. */
export interface Cursor {
  offset: number
}

/** The factor of the last byte that a varint may have. */
const MAX_FACTOR = 128 ** 9

/** Single values as bytes, and back. Reading moves the cursor behind the value. */
export class ProtobufCodec {
  /** 7 bits a byte, lowest first; exact up to 2^53. */
  static encodeUInt32(value: number): Uint8Array {
    const bytes = new Uint8Array(Protocol.caculateMsgIdBytes(value))
    Protocol.encodeMsgId(value, bytes, 0)
    return bytes
  }

  /** Throws when the bytes end before the number does. */
  static decodeUInt32(bytes: Uint8Array, cursor: Cursor = { offset: 0 }): number {
    let value = 0
    for (let factor = 1; factor <= MAX_FACTOR; factor *= 128) {
      if (cursor.offset >= bytes.length) throw new RangeError('the message is cut off')
      const byte = bytes[cursor.offset++]
      value += (byte & 127) * factor
      if (byte < 128) return value
    }
    throw new RangeError('a number has too many bytes')
  }

  /** Zigzag: 0, −1, 1, −2 … become 0, 1, 2, 3 … */
  static encodeSInt32(value: number): Uint8Array {
    return ProtobufCodec.encodeUInt32(value < 0 ? -2 * value - 1 : 2 * value)
  }

  static decodeSInt32(bytes: Uint8Array, cursor?: Cursor): number {
    return ProtobufCodec.unzigzag(ProtobufCodec.decodeUInt32(bytes, cursor))
  }

  static unzigzag(value: number): number {
    // Below 2^31, integer operations are exact and faster.
    if (value < 2 ** 31) return (value >>> 1) ^ -(value & 1)
    return value % 2 === 1 ? -(value + 1) / 2 : value / 2
  }

  static encodeFloat(value: number): Uint8Array {
    const bytes = new Uint8Array(4)
    new DataView(bytes.buffer).setFloat32(0, value, true)
    return bytes
  }

  /** No value beyond the end of the bytes. */
  static decodeFloat(bytes: Uint8Array, offset: number): number | undefined {
    if (offset + 4 > bytes.length) return undefined
    for (let i = 0; i < 4; i++) floatBytes[i] = bytes[offset + i]
    return floatView.getFloat32(0, true)
  }

  static encodeDouble(value: number): Uint8Array {
    const bytes = new Uint8Array(8)
    new DataView(bytes.buffer).setFloat64(0, value, true)
    return bytes
  }

  /** No value beyond the end of the bytes. */
  static decodeDouble(bytes: Uint8Array, offset: number): number | undefined {
    if (offset + 8 > bytes.length) return undefined
    for (let i = 0; i < 8; i++) floatBytes[i] = bytes[offset + i]
    return floatView.getFloat64(0, true)
  }

  static byteLength(text: string): number {
    return Protocol.byteLength(text)
  }

  /** Returns the offset after the text. */
  static encodeStr(buffer: Uint8Array, offset: number, text: string): number {
    return Protocol.writeText(text, buffer, offset)
  }

  static decodeStr(bytes: Uint8Array, offset: number, length: number): string {
    return Protocol.readText(bytes, offset, offset + length)
  }
}

const floatBytes = new Uint8Array(8)
const floatView = new DataView(floatBytes.buffer)
