import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiScrollPane, ScrollGuide } from '#platform/ui/FuiScrollPane'
import { LineSizes } from '#platform/ui/LineSizes'
import type { PackageItem } from '#platform/ui/PackageItem'
import { alignOffset, forgetPlace, isVertical, placeRow } from '#platform/ui/placeRows'

/** A row exists only while it overlaps the view by more than this. */
export const LEAST_OVERLAP = 0.5
/** Rows that keep changing each other's sizes go on in the next frame. */
const MOST_PASSES = 10

/** An item in view and the row that shows it. In a ring, lines count on past the end of a round. */
interface Slot {
  line: number
  readonly item: number
  row: FuiObject | null
  /** The row still shows another item. */
  isFresh: boolean
}

/** The rows of a long list: only those in view exist, child by child in their order. */
export class VirtualRows implements ScrollGuide {
  count = 0
  private _item: PackageItem | null = null
  private _slots: Slot[] = []
  private readonly _lines = new LineSizes()
  private _perLine = 1
  /** How many rows stand beside each other in one line. */
  private _columns = 1
  /** Extent of the built rows across the direction of scrolling. */
  private _thickness = 0
  isBuilding = false
  private _isStale = false
  private _rendersAll = false

  constructor(
    private readonly _list: FuiList,
    private readonly _pane: FuiScrollPane,
    isRing: boolean,
  ) {
    this._lines.isRing = isRing
    _pane.fuiGuide = this
  }

  get slots(): readonly { readonly item: number }[] {
    return this._slots
  }

  /** Every built row is rendered. */
  render(count: number): void {
    const item = FuiPackage.itemByUrl(this._list.defaultItem)
    if (item !== this._item) this._dropAll()
    this._item = item
    this.count = item ? count : 0
    this._rendersAll = true
    this.reshape()
  }

  /** The list's form or size has changed. */
  reshape(): void {
    const { width = 0, height = 0 } = this._item ?? {}
    const { fuiForm: form } = this._list
    const countIn = (room: number, size: number, gap: number) => Math.max(1, Math.floor((room + gap + LEAST_OVERLAP) / (size + gap || 1)))
    const across = countIn(form.width, width, form.columnGap)
    const down = countIn(form.height, height, form.lineGap)
    this._perLine = { column: 1, row: 1, flowRow: across, flowColumn: down, page: across * down }[form.layout]
    this._columns = form.layout === 'flowRow' || form.layout === 'page' ? across : 1

    const lines = Math.ceil(this.count / this._perLine)
    if (form.layout === 'page') this._lines.reset(lines, form.width, 0)
    else if (this._isVertical) this._lines.reset(lines, height, form.lineGap)
    else this._lines.reset(lines, width, form.columnGap)
    this.update()
  }

  /** Rows may have changed their sizes. */
  update(): void {
    this._isStale = true
    this.moved(false)
  }

  /** `keepsView`: the content is on its way, and what is in view stays there when rows before it turn out larger. */
  moved(keepsView: boolean): void {
    if (this.isBuilding) {
      this._isStale = true
      return
    }
    this.isBuilding = true
    try {
      for (let pass = 0; pass < MOST_PASSES && !this._list.isDisposed && this._build(keepsView); pass++);
    } finally {
      this.isBuilding = false
    }
  }

  /** The begin of the line nearest to a position. */
  snap(at: number): number {
    const line = this._lines.lineAt(at)
    const start = this._lines.startOf(line)
    const next = line + 1 < this._lines.count || this._lines.isRing ? this._lines.startOf(line + 1) : start
    return next - at < at - start ? next : start
  }

  /** Begin and end of an item's line along the direction of scrolling. */
  rangeOf(item: number): [start: number, end: number] {
    const line = Math.floor(item / this._perLine)
    const start = this._lines.startOf(line)
    return [start, start + this._lines.sizeOf(line)]
  }

  /** Room that the first `count` items take. */
  lengthOf(count: number): number {
    return count > 0 && this.count > 0 ? this.rangeOf(Math.min(count, this.count) - 1)[1] : 0
  }

  private get _isVertical(): boolean {
    return isVertical(this._list.layout)
  }

  private get _view(): number {
    return this._isVertical ? this._pane.viewHeight : this._pane.viewWidth
  }

  /** false: nothing is left to do. */
  private _build(keepsView: boolean): boolean {
    const [first, last] = this._range()
    const oldFirst = this._slots[0]?.line
    const oldLast = this._slots[this._slots.length - 1]?.line
    const isSame = this._slots.length > 0 ? first === oldFirst && last === oldLast : last < first
    if (isSame && !this._isStale) return false
    this._isStale = false
    const kept = this._fill(first, last)
    this._measure(keepsView ? kept : first)
    this._place()
    return true
  }

  /** Numbers of the first and the last line in view. */
  private _range(): [first: number, last: number] {
    const lines = this._lines
    if (lines.count === 0 || this._view <= 0) return [0, -1]
    const at = this._isVertical ? this._pane.posY : this._pane.posX
    const end = at + this._view - LEAST_OVERLAP
    let first = lines.lineAt(at)
    if (lines.startOf(first) + lines.sizeOf(first) - at <= LEAST_OVERLAP && (lines.isRing || first < lines.count - 1)) first++
    let last = lines.lineAt(end)
    if (lines.startOf(last) >= end && last > first) last--
    return [first, last]
  }

  /** Makes the children those of the lines in view, with as few changes as possible, and answers the first line that was there before. */
  private _fill(first: number, last: number): number {
    const old = this._slots.filter((slot) => slot.row?.parent === this._list)
    // Past the end of a round the same rows have other numbers.
    const turn = this._lines.isRing && old.length > 0 ? Math.round((first - old[0].line) / this._lines.count) * this._lines.count : 0
    for (const slot of old) slot.line += turn

    this._slots = this._slotsOf(first, last)
    const free: FuiObject[] = []
    for (const { line, item, row } of old) {
      const same = this._slots.find((slot) => slot.line === line && slot.item === item)
      if (same) Object.assign(same, { row, isFresh: false })
      else free.push(row as FuiObject)
    }
    const kept = this._slots.find((slot) => !slot.isFresh)?.line ?? first
    this._takeRows(free)
    this._renderRows()
    return kept
  }

  private _slotsOf(first: number, last: number): Slot[] {
    const { count } = this._lines
    const slots: Slot[] = []
    for (let line = first; line <= last; line++) {
      const begin = (((line % count) + count) % count) * this._perLine
      const end = Math.min(this.count, begin + this._perLine)
      for (let item = begin; item < end; item++) slots.push({ line, item, row: null, isFresh: true })
    }
    return slots
  }

  /** Rows that have left the view serve those that enter it; the pool takes and gives the rest. */
  private _takeRows(free: FuiObject[]): void {
    const list = this._list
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

  private _renderRows(): void {
    const all = this._rendersAll
    this._rendersAll = false
    for (const { row, item, isFresh } of [...this._slots]) {
      // The renderer may have shortened the list, or closed the window.
      if ((isFresh || all) && item < this.count && row?.parent === this._list) this._list.fuiRender(row, item)
    }
  }

  private _dropAll(): void {
    for (const { row } of this._slots) if (row?.parent === this._list) this._list.returnToPool(row)
    this._slots = []
    this._lines.reset(0, 0, 0)
  }

  /** Takes up the rows' real lengths; the anchor's line stays where it is in the view. */
  private _measure(anchor: number): void {
    const before = this._lines.startOf(anchor)
    const lengths = new Map<number, number>()
    this._thickness = 0
    for (const { line, row } of this._slots) {
      row?.ensureSize()
      const { width = 0, height = 0 } = row ?? {}
      lengths.set(line, Math.max(this._isVertical ? height : width, lengths.get(line) ?? 0))
      this._thickness = Math.max(this._thickness, this._isVertical ? width : height)
    }
    if (this._list.layout === 'page') return
    for (const [line, length] of lengths) if (this._lines.measure(line, length)) this._isStale = true
    const shift = this._lines.startOf(anchor) - before
    if (shift !== 0) this._pane.fuiShift(this._isVertical ? 0 : shift, this._isVertical ? shift : 0)
  }

  /** Tells the pane how much room all items take, and puts the built ones into it. */
  private _place(): void {
    const { width = 0, height = 0 } = this._item ?? {}
    const { fuiForm: form } = this._list
    const { isRing, total, round } = this._lines
    const isSingle = form.layout === 'column' || form.layout === 'row'
    const inLine = Math.min(this.count, this._perLine)
    const gap = this._isVertical ? form.columnGap : form.lineGap
    const across = isSingle ? this._thickness : Math.max(0, inLine * ((this._isVertical ? width : height) + gap) - gap)
    const size = this._isVertical ? { width: across, height: total } : { width: total, height: form.layout === 'page' ? form.height : across }
    this._pane.fuiSetContentSize(size.width, size.height, isRing ? round : 0)

    const offset = alignOffset(form, isRing && !this._isVertical ? form.width : size.width, isRing && this._isVertical ? form.height : size.height)
    for (const { row, line, item } of this._slots) {
      const number = item % this._perLine
      const start = this._lines.startOf(line)
      const left = (number % this._columns) * (width + form.columnGap) + (this._isVertical ? 0 : start)
      const top = Math.floor(number / this._columns) * (height + form.lineGap) + (this._isVertical ? start : 0)
      if (row) placeRow(row, left + offset.x, top + offset.y, form.layout)
    }
  }
}
