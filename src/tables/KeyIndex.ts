import type { ByteArray } from '#platform/util/ByteArray'

const encoder = new TextEncoder()

/**
 * Key text to the place of its record. The keys stay in the table's bytes and are found by their hash: most are never
 * asked for, and making a text of each would be most of what it costs to open a table.
 */
export class KeyIndex {
  /** Entries count from 1, so that 0 ends a chain; a table has at most 65535. */
  private readonly _lastWithHash: Uint16Array
  private readonly _previous: Uint16Array
  private readonly _startOf: Uint32Array

  /** Passes over `count` entries from where `data` stands. Throws when they are damaged. */
  constructor(
    private readonly _data: ByteArray,
    count: number,
  ) {
    this._lastWithHash = new Uint16Array(2 ** Math.ceil(Math.log2(count + 1)))
    this._previous = new Uint16Array(count + 1)
    this._startOf = new Uint32Array(count + 1)
    for (let entry = 1; entry <= count; entry++) {
      this._startOf[entry] = _data.position
      const chain = this._chainOf(_data.readBytes(_data.readShort()))
      _data.readUnsignedInt()
      this._previous[entry] = this._lastWithHash[chain]
      this._lastWithHash[chain] = entry
    }
  }

  /** The position of the entry with that key; of several, the last. Moves the position of the bytes. */
  get(key: string): number | undefined {
    for (let entry = this._lastWithHash[this._chainOf(encoder.encode(key))]; entry > 0; entry = this._previous[entry]) {
      this._data.position = this._startOf[entry]
      if (this._data.readUTF() === key) return this._data.readUnsignedInt()
    }
    return undefined
  }

  private _chainOf(key: Uint8Array): number {
    let hash = 0
    for (let i = 0; i < key.length; i++) hash = (31 * hash + key[i]) | 0
    return hash & (this._lastWithHash.length - 1)
  }
}
