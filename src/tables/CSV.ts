import type { TableRecord } from '#tables/BCV'

type Cells = string[]

/** Reads a text table, as test builds fetch them from a table server; can also edit one and write it back. */
export class CSV {
  /** Decoding keeps every row, comments included, for the editing operations. */
  static editable = false

  fieldSeperator = ','
  fieldEnclosureToken = '"'
  recordsetDelimiter = '\n'
  comment = '#'
  /** Rows to skip before the head. */
  headerLineNum = 0
  /** Column names from outside; they go before those of the text. */
  header: Cells = []
  embededHeader = true
  headerOverwrite = false
  /** The first row holds the types of the columns. */
  resolveHeaderType = false
  HeaderType: Cells = []
  Header: Cells = []
  HeaderTypeDic: Record<string, string> = {}
  /** The whole text until it is decoded, then its data rows. */
  data: string | Cells[] = ''
  private edited: Cells[] | undefined

  constructor(private readonly keyName?: string) {}

  decode(): void {
    if (typeof this.data !== 'string') return
    const rows = this.joinLines(this.data.split(this.recordsetDelimiter)).map((row) => this.split(row))
    this.edited = CSV.editable ? rows.map((cells) => [...cells]) : undefined
    const valid = rows.filter((cells) => !this.isSkipped(cells)).slice(this.headerLineNum)
    this.HeaderType = (this.resolveHeaderType && valid.shift()) || []
    // The row that declares the key was read before, so it is skipped.
    if (/\{.*\}/.test(valid[0]?.[0] ?? '')) valid.shift()
    const names = (this.embededHeader && valid.shift()) || []
    this.Header = this.embededHeader && !this.headerOverwrite && this.header.length === 0 ? names : this.header
    this.HeaderTypeDic = Object.fromEntries(this.Header.map((name, i) => [name, this.HeaderType[i] ?? '']))
    this.data = valid
  }

  getType(name: string): string | undefined {
    return this.HeaderTypeDic[name]
  }

  getRecords(): TableRecord[] | undefined {
    if (this.Header.length === 0 || this.rows.length === 0) return undefined
    return this.rows.map((cells) => Object.fromEntries(this.Header.map((name, i) => [name, cells[i]])))
  }

  free(): void {
    this.data = []
  }

  modify(keyName: string, keyValue: string, name: string, value: string): void {
    const row = this.edit()[this.getFirstValueIndex(keyName, keyValue)]
    if (row) row[this.Header.indexOf(name)] = value
  }

  /** At the end unless a place is given. */
  addItem(item: Record<string, unknown>, index = -1): void {
    const rows = this.edit()
    const cells = this.Header.map((name) => String(item[name] ?? ''))
    rows.splice(index === -1 ? rows.length : index, 0, cells)
  }

  getFirstValueIndex(name: string, value: string): number {
    const column = this.Header.indexOf(name)
    return this.edited?.findIndex((cells) => cells[column] === value) ?? -1
  }

  deleteItem(value: string): Cells | null {
    if (!this.keyName) throw new Error('未定义keyProName,请使用deleteItemByPro删除记录')
    return this.deleteItemByPro(this.keyName, value)
  }

  deleteItemByPro(name: string, value: string): Cells | null {
    const rows = this.edit()
    const index = this.getFirstValueIndex(name, value)
    return index < 0 ? null : rows.splice(index, 1)[0]
  }

  export(): string {
    const quote = this.fieldEnclosureToken
    const write = (cell: string, column: number) => {
      const isBare = cell === '' || (this.HeaderType[column] === 'int' && !Number.isNaN(Number(cell)))
      return isBare ? cell : quote + cell + quote
    }
    return this.edit()
      .map((cells) => `${cells.map(write).join(',')}\n`)
      .join('')
      .trim()
  }

  /** Rows with a cell equal to the value, or to one of several. */
  search(value: unknown, unique = true): Cells[] {
    const wanted = Array.isArray(value) ? value : [value]
    const found = wanted.flatMap((one) => this.rows.filter((cells) => cells.includes(String(one))))
    return unique && found.length > 2 ? [...new Set(found)] : found
  }

  sort(column: string | number, order = 'ASC'): void {
    const index = typeof column === 'number' ? column : this.Header.indexOf(column)
    const sign = order === 'ASC' ? 1 : -1
    this.rows.sort(({ [index]: a = '' }, { [index]: b = '' }) => (a < b ? -sign : a > b ? sign : 0))
  }

  dump(): string {
    const rows = this.rows.map((cells, i) => [`\t[${i}]:Array -> [`, ...cells.map((cell, j) => `\t\t[${j}]:String -> ${cell}`), '\t]'])
    return ['data:Array -> [', ...rows.flat(), ']'].map((line) => `${line}\r`).join('')
  }

  private get rows(): Cells[] {
    return typeof this.data === 'string' ? [] : this.data
  }

  private edit(): Cells[] {
    if (!this.edited) throw new Error('如果要编辑，请将CSV.editable设置为true')
    return this.edited
  }

  private quotesIn(text: string): number {
    return text.split(this.fieldEnclosureToken).length - 1
  }

  /** A line that begins inside an enclosed cell continues the row before it. */
  private joinLines(lines: string[]): string[] {
    const rows: string[] = []
    let quotes = 0
    for (const line of lines) {
      if (quotes % 2 === 0) rows.push(line)
      else rows[rows.length - 1] += line
      quotes += this.quotesIn(line)
    }
    return rows
  }

  private split(row: string): Cells {
    const cells: Cells = []
    let quotes = 0
    for (const piece of row.split(this.fieldSeperator)) {
      if (quotes % 2 === 0) cells.push(piece.trim())
      else cells[cells.length - 1] += this.fieldSeperator + piece
      quotes += this.quotesIn(piece)
      if (quotes % 2 === 0) cells.push(this.unwrap(cells.pop() as string))
    }
    return cells
  }

  /** The text between the first and the last enclosure character. A cell with a line break between them stays as it is. */
  private unwrap(cell: string): string {
    const first = cell.indexOf(this.fieldEnclosureToken)
    const inner = cell.slice(first + 1, Math.max(first, cell.lastIndexOf(this.fieldEnclosureToken)))
    return first < 0 || /[\r\n]/.test(inner) ? cell : inner
  }

  /** Empty rows and comments. */
  private isSkipped(cells: Cells): boolean {
    const text = cells.join(',')
    return text.trim() === '' || text.startsWith(this.comment)
  }
}
