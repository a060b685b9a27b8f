import { ProtobufCodec } from '#net/ProtobufCodec'

/** A damaged body could claim a list of millions: a package that was cut off is filled up with zeros, and each may count as an entry. */
const MAX_LIST_LENGTH = 2 ** 20

/** Reads the values of a binary body, one after another. Throws where the body ends before a value does. */
export class BodyReader {
  offset = 0

  constructor(private readonly bytes: Uint8Array) {}

  /** Nearly all numbers fit into the 28 bits of four bytes. */
  unsigned(): number {
    const bytes = this.bytes
    const end = Math.min(bytes.length, this.offset + 4)
    for (let at = this.offset, shift = 0, value = 0; at < end; shift += 7) {
      const byte = bytes[at++]
      value |= (byte & 127) << shift
      if (byte < 128) {
        this.offset = at
        return value
      }
    }
    return ProtobufCodec.decodeUInt32(bytes, this)
  }

  signed(): number {
    return ProtobufCodec.unzigzag(this.unsigned())
  }

  boolean(): boolean {
    return this.unsigned() !== 0
  }

  /** No value beyond the end of the bytes. */
  float(): number | undefined {
    this.offset += 4
    return ProtobufCodec.decodeFloat(this.bytes, this.offset - 4)
  }

  /** No value beyond the end of the bytes. */
  double(): number | undefined {
    this.offset += 8
    return ProtobufCodec.decodeDouble(this.bytes, this.offset - 8)
  }

  text(): string {
    const end = this.end()
    const text = ProtobufCodec.decodeStr(this.bytes, this.offset, end - this.offset)
    this.offset = end
    return text
  }

  json(): unknown {
    return JSON.parse(this.text())
  }

  /** The lowest three bits, the wire type, are skipped: the description knows the type. */
  tag(): number {
    return this.unsigned() >>> 3
  }

  /** The end of a value that begins with its length. */
  end(): number {
    const end = this.unsigned() + this.offset
    if (end > this.bytes.length) throw new RangeError('the message is cut off')
    return end
  }

  /** How many values of a list follow. */
  count(): number {
    const count = this.unsigned()
    if (count > MAX_LIST_LENGTH || count > this.bytes.length - this.offset) throw new RangeError('a list counts more values than it can have')
    return count
  }
}
