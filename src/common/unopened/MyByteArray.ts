/** Reads recorded battles from downloaded bytes, without copying them, and writes such bytes. */
export class MyByteArray {
  position = 0

  constructor(public bytes: Uint8Array = new Uint8Array()) {}

  /** Bytes that are left: loops read while there are any. */
  get readAvailable(): number {
    return Math.max(0, this.bytes.length - this.position)
  }

  /** Reads at `position` if that is given, and later reads go on from there. */
  readUint8(position = -1): number {
    if (position >= 0) this.position = position
    if (this.readAvailable < 1) throw new RangeError('可读取uint8长度不够')
    return this.bytes[this.position++]
  }

  readBoolean(): boolean {
    return this.readUint8() === 1
  }

  /** The high byte first. Missing bytes count as 0. */
  readUint32(): number {
    let value = 0
    for (let i = 0; i < 4; i++) value = value * 256 + (this.bytes[this.position++] ?? 0)
    return value
  }

  readBytes(length: number): Uint8Array {
    if (length > this.readAvailable) throw new RangeError('可读取uint8长度不够')
    const from = this.position
    this.position += length
    return this.bytes.subarray(from, this.position)
  }

  // --- writing, at `position`

  writeUint8(value: number): void {
    this.writeBytes([value])
  }

  writeBoolean(value: boolean): void {
    this.writeUint8(value ? 1 : 0)
  }

  /** The high byte first. */
  writeUint32(value: number): void {
    this.writeBytes([value >>> 24, value >>> 16, value >>> 8, value])
  }

  writeBytes(bytes: ArrayLike<number>): void {
    const end = this.position + bytes.length
    if (end > this.bytes.length) {
      const longer = new Uint8Array(end)
      longer.set(this.bytes)
      this.bytes = longer
    }
    this.bytes.set(bytes, this.position)
    this.position = end
  }
}
