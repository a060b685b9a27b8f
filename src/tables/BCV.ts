import type { ByteArray } from '#platform/util/ByteArray'
import { KeyIndex } from '#tables/KeyIndex'

/** Column name to cell text; a cell that its row lacks is undefined. */
export type TableRecord = Record<string, string | undefined>

/** Reads a binary table: the head at once, and each record when it is asked for. Throws if the head is damaged. */
export class BCV {
  recCount = 0
  fieldCount = 0
  fields: string[] = []
  fieldTypes: string[] = []
  readonly typeOfField = new Map<string, string>()
  haveKey = false
  /** The key's column, or the columns of a composite key; undefined in a table without key. */
  keyPropName: string | string[] | undefined
  /** Positions of records, from the start of the first one. */
  readonly positionOfKey: KeyIndex
  recStartPosition = 0
  /** Position of the record that was read last. */
  position = 0

  private readonly data: ByteArray

  constructor(data: ByteArray) {
    this.data = data
    data.endian = 'little'
    data.position = 0
    this.recCount = data.readUnsignedShort()
    this.fieldCount = data.readUnsignedShort()
    this.fields = this.readTexts()
    this.fieldTypes = this.readTexts()
    for (const [i, name] of this.fields.entries()) this.typeOfField.set(name, this.fieldTypes[i])
    this.haveKey = data.readByte() !== 0
    if (this.haveKey) this.keyPropName = this.readKeyNames()
    this.positionOfKey = new KeyIndex(data, this.haveKey ? this.recCount : 0)
    this.recStartPosition = data.position
  }

  getType(name: string): string | undefined {
    return this.typeOfField.get(name)
  }

  getItem(key: string): TableRecord | undefined {
    const position = this.positionOfKey.get(key)
    return position === undefined ? undefined : this.recordAt(position)
  }

  /** undefined if the table is damaged there. */
  recordAt(position: number): TableRecord | undefined {
    this.position = position
    this.data.position = this.recStartPosition + position
    const record: TableRecord = {}
    try {
      for (const name of this.fields) record[name] = this.data.readUTF()
    } catch {
      return undefined
    }
    return record
  }

  /** The records in the order of the file. If the table is damaged, only those before the damage. */
  *getRecords(): Iterable<TableRecord> {
    let next = 0
    for (let i = 0; i < this.recCount; i++) {
      const record = this.recordAt(next)
      if (!record) return
      next = this.data.position - this.recStartPosition
      yield record
    }
  }

  private readTexts(): string[] {
    return Array.from({ length: this.fieldCount }, () => this.data.readUTF())
  }

  private readKeyNames(): string | string[] {
    const names = this.data.readUTF().split(',')
    return names.length === 1 ? names[0] : names
  }
}
