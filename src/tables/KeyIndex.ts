import type { ByteArray } from '#platform/util/ByteArray'

const encoder = new TextEncoder()

/**
 * Finds the position of a record by its key. The keys stay in the table's bytes and are found by their hash, because most are never asked for,
 * and making a string of each would take most of the time that opening a table takes.
 */
export class KeyIndex {
  /** The last entry with each hash. Entries are numbered from 1, because 0 ends a chain. A table has at most 65535. */
  private readonly lastWithHash: Uint16Array
  /** For each entry the one before it with the same hash. */
  private readonly previous: Uint16Array
  private readonly startOf: Uint32Array

  /** Reads `count` entries from the present position of `data`. Throws if they are damaged. */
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

  /** The record's position; of several with the same key, the last one's. Changes the position of `data`. */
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
