// biome-ignore-all lint/complexity/noThisInStatic: every reader has an instance of its own
import { ByteArray } from '#platform/util/ByteArray'
import { globals } from '#platform/util/globals'
import type { TableRecord } from '#tables/BCV'
import { BCV } from '#tables/BCV'
import { CSV } from '#tables/CSV'
import type { CellReader } from '#tables/cells'
import { cellReader, withoutTrailingBlanks } from '#tables/cells'
import type { ColumnType, TableColumns } from '#tables/tableColumns'
import { tableHooks } from '#tables/tableHooks'

/** Text of a text table or bytes of a binary one. */
export type TableSource = string | Uint8Array

/** Several values, or their texts joined with "&", are the key of a table with several key columns. */
export type TableKey = string | number | readonly (string | number)[]

interface Column {
  name: string
  field: string
  read: CellReader
  /** Whether the table's head calls it a table, whatever the row makes of it. */
  isTable: boolean
  /** The value of a field that the table leaves open, unless the row class has another. */
  empty: unknown
}

/** Tables lack columns that their authors never fill. An "optional" number stays undefined. */
const EMPTY: Partial<Record<ColumnType, unknown>> = { number: 0, string: '', boolean: false, table: null, list: null }

type ReaderOf<Reader> = new () => Reader

// biome-ignore lint/suspicious/noExplicitAny: a reader of any table
export type AnyReader = BaseConfig<any>

const instances = new Map<unknown, AnyReader>()

function instanceOf<Reader extends AnyReader>(reader: ReaderOf<Reader>): Reader {
  let instance = instances.get(reader)
  if (!instance) {
    instance = new reader()
    instances.set(reader, instance)
  }
  return instance as Reader
}

const NO_KEY =
  '第一行中未配置key，正确格式为{key:[id]}，其中id为本表的保证唯一的字段名；如果需要多个字段来保证记录唯一，则可配置为{key:[type,sub_type]}；如果本表只是单纯记录数据，则配置为{key:[]}'

/**
 * The reader of one table. It makes a row object of each record when the record is first asked for. All callers get the same object, so
 * they must not change it.
 */
export abstract class BaseConfig<Row extends object> {
  /** What rows promise of their columns; `registerTable` sets it. */
  static columns: TableColumns = {}
  /** Whether the tables of the start are text tables. */
  static useCsv = true

  protected abstract readonly typeDataClass: new () => Row

  /** Column name to field name, where the two differ. */
  propNameMap: Record<string, string> | undefined
  /** Key columns as the table declares them; undefined when it has none. */
  keyPropName: string | string[] | undefined
  allDecoded = false
  protected config: BCV | CSV | undefined
  protected _dic: Record<string, Row> = Object.create(null)
  protected _dicList: Row[] = []
  private data: TableSource | undefined
  private _isSetDataSource = false
  private columns: Column[] | undefined
  /** Rows of a binary table by the position of their record. */
  private readonly rowAt = new Map<number, Row>()

  constructor() {
    if (import.meta.env.DEV) globals.publish(this.constructor.name, this)
  }

  static getInstance<Reader extends AnyReader>(this: ReaderOf<Reader>): Reader {
    return instanceOf(this)
  }

  /** The same as `getInstance()`; each reader declares its own type for it. */
  static get inst(): AnyReader {
    return instanceOf(this as unknown as ReaderOf<AnyReader>)
  }

  static init(source: TableSource): void {
    this.inst.dataSource = source
  }

  /** undefined once all rows are made. */
  get dataSource(): TableSource | undefined {
    return this.data
  }

  /** Reads only the head and the keys. If they are damaged, it throws and the reader keeps its former table. */
  set dataSource(source: TableSource) {
    if (source === this.data) return
    this.config = typeof source === 'string' ? this.openText(source) : this.openBytes(source)
    this.allDecoded = false
    this.data = source
    this._isSetDataSource = true
    this._dic = Object.create(null)
    this._dicList = []
    this.columns = undefined
    this.rowAt.clear()
  }

  get isSetDataSource(): boolean {
    return this._isSetDataSource
  }

  /** Rows by key, whole numbers first and ascending. Of several rows with the same key it has the first. */
  get dic(): Readonly<Record<string, Row>> {
    this.parseAll()
    return this._dic
  }

  /** Rows in the order of the table. */
  get dicList(): readonly Row[] {
    this.parseAll()
    return this._dicList
  }

  /** A missing row is reported, unless `report` is false. */
  getTypeData(key: TableKey | null | undefined, report = true): Row | null {
    // Numbers aren't made strings: most calls find their row here, and many come in every frame.
    const text = (Array.isArray(key) ? key.join('&') : key) as string
    const row = this._dic[text] ?? this.lookUp(String(text))
    if (!row && report) this.reportMiss(text)
    return row ?? null
  }

  /** Makes all rows. */
  parseAll(): void {
    if (this.allDecoded) return
    const config = this.openConfig()
    this._dicList = []
    if (config instanceof BCV) {
      for (const record of config.getRecords()) this.addRow(this.rowOf(record, config.position))
      const lost = config.recCount - this._dicList.length
      if (lost > 0) this.report(`对应的表已损坏，缺少${lost}行`)
    } else {
      config.decode()
      for (const record of config.getRecords() ?? []) this.addRow(this.makeRow(record))
      config.free()
    }
    this.allDecoded = true
    this.data = undefined
  }

  /** Fills a new row with the cells of its record. */
  transformItem(row: Row, record: TableRecord): void {
    const fields = row as Record<string, unknown>
    this.columns ??= this.columnsOf(record)
    for (const { name, field, read, isTable, empty } of this.columns) {
      const cell = record[name]
      try {
        const value = cell === undefined ? undefined : read(cell)
        if (value !== undefined) fields[field] = value
        else if (empty !== undefined) fields[field] ??= empty
      } catch {
        console.error(`${this.constructor.name}表${field}列transformItem json格式错误：${cell}`)
      }
      if (CSV.editable && isTable) fields[`source_${field}`] = cell
    }
  }

  getKeyValue(row: Row): unknown {
    const fields = row as Record<string, unknown>
    if (!Array.isArray(this.keyPropName)) return this.keyPropName && fields[this.fieldOf(this.keyPropName)]
    return this.keyPropName.map((name) => fields[this.fieldOf(name)]).join('&')
  }

  /** Reads the key that a text table declares in one of its first lines. */
  parseKeyPropName(text: string): void {
    const key = declaredKey(text)
    if (key === undefined) throw new Error(NO_KEY + this.constructor.name)
    this.keyPropName = key.length > 1 ? key : key[0]
  }

  getCSV(): CSV | null {
    return this.config instanceof CSV ? this.config : null
  }

  private openText(text: string): CSV {
    this.parseKeyPropName(text)
    const config = new CSV(typeof this.keyPropName === 'string' ? this.keyPropName : undefined)
    config.resolveHeaderType = true
    config.data = text
    return config
  }

  private openBytes(bytes: Uint8Array): BCV {
    const config = new BCV(new ByteArray(bytes))
    this.keyPropName = config.keyPropName
    return config
  }

  private openConfig(): BCV | CSV {
    if (!this.config) throw new Error(`没有设置数据源：${this.constructor.name}`)
    return this.config
  }

  private lookUp(key: string): Row | undefined {
    const config = this.openConfig()
    if (config instanceof CSV) {
      this.parseAll()
      return this._dic[key]
    }
    const position = config.positionOfKey.get(key)
    if (position === undefined) return undefined
    const row = this.rowAt.get(position) ?? this.readRow(config, position)
    if (row) this._dic[key] = row
    return row
  }

  private readRow(config: BCV, position: number): Row | undefined {
    const record = config.recordAt(position)
    if (!record) this.report(`对应的表已损坏，读不到第${position}字节处的行`)
    return record && this.rowOf(record, position)
  }

  private rowOf(record: TableRecord, position: number): Row {
    let row = this.rowAt.get(position)
    if (!row) {
      row = this.makeRow(record)
      this.rowAt.set(position, row)
    }
    return row
  }

  private makeRow(record: TableRecord): Row {
    const row = new this.typeDataClass()
    this.transformItem(row, record)
    return row
  }

  private addRow(row: Row): void {
    this._dicList.push(row)
    const key = this.getKeyValue(row) as string
    if (key !== undefined && key !== null && key !== '') this._dic[key] ??= row
  }

  /** Those of the table, then those that rows promise beyond them. */
  private columnsOf(record: TableRecord): Column[] {
    const { key, repeats, ...types } = (this.constructor as typeof BaseConfig).columns
    const promised = new Map(Object.entries(types).flatMap(([type, names]) => names.split(' ').map((name) => [name, type as ColumnType] as const)))
    return [...new Set([...Object.keys(record), ...promised.keys()])].map((name) => {
      const type = promised.get(name)
      // A row without a key isn't the one with the key 0.
      const empty = type && name !== this.keyPropName ? EMPTY[type] : undefined
      const head = this.openConfig().getType(name)
      return { name, field: this.fieldOf(name), read: cellReader(head, type), isTable: head === 'table' || head === 'ctable', empty }
    })
  }

  private fieldOf(column: string): string {
    return withoutTrailingBlanks(this.propNameMap?.[column] ?? column)
  }

  private reportMiss(key: unknown): void {
    this.report(
      Number(key ?? 0) === 0
        ? `对应的表中，key为不合法的值：${key}，请程序同学检查一下错误。`
        : `对应的表中，找不到key为${key}的项，这通常是配置变更（删数据）或配置不对应导致的，请检查是否旧数据或配置遗漏。`,
    )
  }

  private report(fault: string): void {
    const message = this.constructor.name + fault
    console.error(message)
    tableHooks.reportFault({ confiErr: message })
  }
}

const DECLARATION = /\{.*?\}/
const DECLARED_NAME = /[^{}[\]:,]+/g

/** `{key:[id]}`: without blanks, or it declares nothing. */
function declaredKey(text: string): string[] | undefined {
  const declaration = DECLARATION.exec(text.split(/\r?\n/, 5).join('\n'))?.[0]
  try {
    const { key } = JSON.parse((declaration ?? '').replace(DECLARED_NAME, '"$&"'))
    return key === undefined ? undefined : [key].flat()
  } catch {
    return undefined
  }
}
