import type { ByteArray } from '#platform/util/ByteArray'

const encoder = new TextEncoder()

/**
 * Key text to the place of its record. The keys stay in the table's bytes and are found by their hash: most are never
 * asked for, and making a text of each would be most of what it costs to open a table.
 */
export class KeyIndex {
  /** Entries count from 1, so that 0 ends a chain; a table has at most 65535. */
  private readonly lastWithHash: Uint16Array
  private readonly previous: Uint16Array
  private readonly startOf: Uint32Array

  /** Passes over `count` entries from where `data` stands. Throws when they are damaged. */
  constructor(
    private readonly data: ByteArray,
    count: number,
  ) {
    this.lastWithHash = new Uint16Array(2 ** Math.ceil(Math.log2(count + 1)))
    this.previous = new Uint16Array(count + 1)
    this.startOf = new Uint32Array(count + 1)
    for (let entry = 1; entry <= count; entry++) {
      this.startOf[entry] = data.position
      const chain = this.chainOf(data.readBytes(data.readShort()))
      data.readUnsignedInt()
      this.previous[entry] = this.lastWithHash[chain]
      this.lastWithHash[chain] = entry
    }
  }

  /** The position of the entry with that key; of several, the last. Moves the position of the bytes. */
  get(key: string): number | undefined {
    for (let entry = this.lastWithHash[this.chainOf(encoder.encode(key))]; entry > 0; entry = this.previous[entry]) {
      this.data.position = this.startOf[entry]
      if (this.data.readUTF() === key) return this.data.readUnsignedInt()
    }
    return undefined
  }

  private chainOf(key: Uint8Array): number {
    let hash = 0
    for (let i = 0; i < key.length; i++) hash = (31 * hash + key[i]) | 0
    return hash & (this.lastWithHash.length - 1)
  }
}
