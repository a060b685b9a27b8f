import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiScrollPane, ScrollGuide } from '#platform/ui/FuiScrollPane'
import { LineSizes } from '#platform/ui/LineSizes'
import type { PackageItem } from '#platform/ui/PackageItem'
import { alignOffset, forgetPlace, isVertical, placeRow } from '#platform/ui/placeRows'

/** A row exists only while more than this many units of it are in view. */
export const LEAST_OVERLAP = 0.5
/** Limits repeated layouts of rows that change each other's size; the next frame goes on. */
const MAX_PASSES = 10

/** An item in view, with its row. In a looping list, line numbers go on after the end. */
interface Slot {
  line: number
  readonly item: number
  row: FuiObject | null
  /** True if the row still shows another item. */
  isFresh: boolean
}

/** The rows of a virtual list: only those in view exist, and the list's children are in their order. */
export class VirtualRows implements ScrollGuide {
  count = 0
  private item: PackageItem | null = null
  private _slots: Slot[] = []
  private readonly lines = new LineSizes()
  private perLine = 1
  /** How many rows lie side by side in a line. */
  private columns = 1
  /** Size of the existing rows across the scroll direction. */
  private thickness = 0
  isBuilding = false
  private isStale = false
  private rendersAll = false

  constructor(
    private readonly list: FuiList,
    private readonly pane: FuiScrollPane,
    isRing: boolean,
  ) {
    this.lines.isRing = isRing
    pane.fuiGuide = this
  }

  get slots(): readonly { readonly item: number }[] {
    return this._slots
  }

  /** Renders all existing rows. */
  render(count: number): void {
    const item = FuiPackage.itemByUrl(this.list.defaultItem)
    if (item !== this.item) this.dropAll()
    this.item = item
    this.count = item ? count : 0
    this.rendersAll = true
    this.reshape()
  }

  /** Called when the list's layout or size has changed. */
  reshape(): void {
    const { width = 0, height = 0 } = this.item ?? {}
    const { fuiForm: form } = this.list
    const countIn = (room: number, size: number, gap: number) => Math.max(1, Math.floor((room + gap + LEAST_OVERLAP) / (size + gap || 1)))
    const across = countIn(form.width, width, form.columnGap)
    const down = countIn(form.height, height, form.lineGap)
    this.perLine = { column: 1, row: 1, flowRow: across, flowColumn: down, page: across * down }[form.layout]
    this.columns = form.layout === 'flowRow' || form.layout === 'page' ? across : 1

    const lines = Math.ceil(this.count / this.perLine)
    if (form.layout === 'page') this.lines.reset(lines, form.width, 0)
    else if (this.isVertical) this.lines.reset(lines, height, form.lineGap)
    else this.lines.reset(lines, width, form.columnGap)
    this.update()
  }

  /** Called when rows may have changed their size. */
  update(): void {
    this.isStale = true
    this.moved(false)
  }

  /** `keepsView`: the scrolling goes on, so what is in view has to stay in place if rows before it turn out larger. */
  moved(keepsView: boolean): void {
    if (this.isBuilding) {
      this.isStale = true
      return
    }
    this.isBuilding = true
    try {
      for (let pass = 0; pass < MAX_PASSES && !this.list.isDisposed && this.build(keepsView); pass++);
    } finally {
      this.isBuilding = false
    }
  }

  /** The begin of the line nearest to a position. */
  snap(at: number): number {
    const line = this.lines.lineAt(at)
    const start = this.lines.startOf(line)
    const next = line + 1 < this.lines.count || this.lines.isRing ? this.lines.startOf(line + 1) : start
    return next - at < at - start ? next : start
  }

  /** Where the item's line begins and ends along the scroll direction. */
  rangeOf(item: number): [start: number, end: number] {
    const line = Math.floor(item / this.perLine)
    const start = this.lines.startOf(line)
    return [start, start + this.lines.sizeOf(line)]
  }

  /** The length of the first `count` items. */
  lengthOf(count: number): number {
    return count > 0 && this.count > 0 ? this.rangeOf(Math.min(count, this.count) - 1)[1] : 0
  }

  private get isVertical(): boolean {
    return isVertical(this.list.layout)
  }

  private get view(): number {
    return this.isVertical ? this.pane.viewHeight : this.pane.viewWidth
  }

  /** False if nothing is left to do. */
  private build(keepsView: boolean): boolean {
    const [first, last] = this.range()
    const oldFirst = this._slots[0]?.line
    const oldLast = this._slots[this._slots.length - 1]?.line
    const isSame = this._slots.length > 0 ? first === oldFirst && last === oldLast : last < first
    if (isSame && !this.isStale) return false
    this.isStale = false
    const kept = this.fill(first, last)
    this.measure(keepsView ? kept : first)
    this.place()
    return true
  }

  /** The numbers of the first and last line in view. */
  private range(): [first: number, last: number] {
    const lines = this.lines
    if (lines.count === 0 || this.view <= 0) return [0, -1]
    const at = this.isVertical ? this.pane.posY : this.pane.posX
    const end = at + this.view - LEAST_OVERLAP
    let first = lines.lineAt(at)
    if (lines.startOf(first) + lines.sizeOf(first) - at <= LEAST_OVERLAP && (lines.isRing || first < lines.count - 1)) first++
    let last = lines.lineAt(end)
    if (lines.startOf(last) >= end && last > first) last--
    return [first, last]
  }

  /**
   * Adds and removes children so that they are those of the lines in view, with as few changes as possible. Returns the
   * first line that was already there.
   */
  private fill(first: number, last: number): number {
    const old = this._slots.filter((slot) => slot.row?.parent === this.list)
    // In a loop the same items have other line numbers in the next round.
    const turn = this.lines.isRing && old.length > 0 ? Math.round((first - old[0].line) / this.lines.count) * this.lines.count : 0
    for (const slot of old) slot.line += turn

    this._slots = this.slotsOf(first, last)
    const free: FuiObject[] = []
    for (const { line, item, row } of old) {
      const same = this._slots.find((slot) => slot.line === line && slot.item === item)
      if (same) Object.assign(same, { row, isFresh: false })
      else free.push(row as FuiObject)
    }
    const kept = this._slots.find((slot) => !slot.isFresh)?.line ?? first
    this.takeRows(free)
    this.renderRows()
    return kept
  }

  private slotsOf(first: number, last: number): Slot[] {
    const { count } = this.lines
    const slots: Slot[] = []
    for (let line = first; line <= last; line++) {
      const begin = (((line % count) + count) % count) * this.perLine
      const end = Math.min(this.count, begin + this.perLine)
      for (let item = begin; item < end; item++) slots.push({ line, item, row: null, isFresh: true })
    }
    return slots
  }

  /** Uses rows that have left the view for new lines, and the pool for the rest. */
  private takeRows(free: FuiObject[]): void {
    const list = this.list
    const missing = this._slots.reduce((sum, slot) => sum + (slot.row ? 0 : 1), 0)
    while (free.length > missing) list.returnToPool(free.pop() as FuiObject)
    this._slots.forEach((slot, i) => {
      const row = slot.row ?? free.pop() ?? list.pool.getObject(list.defaultItem)
      if (!row) return
      slot.row = row
      if (slot.isFresh) forgetPlace(row)
      list.fuiFitRow(row)
      if (row.parent !== list) list.addChildAt(row, i)
      else if (list.children[i] !== row) list.setChildIndex(row, i)
    })
    this._slots = this._slots.filter((slot) => slot.row)
  }

  private renderRows(): void {
    const all = this.rendersAll
    this.rendersAll = false
    for (const { row, item, isFresh } of [...this._slots]) {
      // The renderer may have shortened the list, or closed the window.
      if ((isFresh || all) && item < this.count && row?.parent === this.list) this.list.fuiRender(row, item)
    }
  }

  private dropAll(): void {
    for (const { row } of this._slots) if (row?.parent === this.list) this.list.returnToPool(row)
    this._slots = []
    this.lines.reset(0, 0, 0)
  }

  /** Measures the rows. The line `anchor` stays at its place in the view. */
  private measure(anchor: number): void {
    const before = this.lines.startOf(anchor)
    const lengths = new Map<number, number>()
    this.thickness = 0
    for (const { line, row } of this._slots) {
      row?.ensureSize()
      const { width = 0, height = 0 } = row ?? {}
      lengths.set(line, Math.max(this.isVertical ? height : width, lengths.get(line) ?? 0))
      this.thickness = Math.max(this.thickness, this.isVertical ? width : height)
    }
    if (this.list.layout === 'page') return
    for (const [line, length] of lengths) if (this.lines.measure(line, length)) this.isStale = true
    const shift = this.lines.startOf(anchor) - before
    if (shift !== 0) this.pane.fuiShift(this.isVertical ? 0 : shift, this.isVertical ? shift : 0)
  }

  /** Gives the pane the length of all items and places the existing rows. */
  private place(): void {
    const { width = 0, height = 0 } = this.item ?? {}
    const { fuiForm: form } = this.list
    const { isRing, total, round } = this.lines
    const isSingle = form.layout === 'column' || form.layout === 'row'
    const inLine = Math.min(this.count, this.perLine)
    const gap = this.isVertical ? form.columnGap : form.lineGap
    const across = isSingle ? this.thickness : Math.max(0, inLine * ((this.isVertical ? width : height) + gap) - gap)
    const size = this.isVertical ? { width: across, height: total } : { width: total, height: form.layout === 'page' ? form.height : across }
    this.pane.fuiSetContentSize(size.width, size.height, isRing ? round : 0)

    const offset = alignOffset(form, isRing && !this.isVertical ? form.width : size.width, isRing && this.isVertical ? form.height : size.height)
    for (const { row, line, item } of this._slots) {
      const number = item % this.perLine
      const start = this.lines.startOf(line)
      const left = (number % this.columns) * (width + form.columnGap) + (this.isVertical ? 0 : start)
      const top = Math.floor(number / this.columns) * (height + form.lineGap) + (this.isVertical ? start : 0)
      if (row) placeRow(row, left + offset.x, top + offset.y, form.layout)
    }
  }
}
