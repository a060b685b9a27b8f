import { guard } from '#platform/engine/current'
import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvent, FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiObjectPool } from '#platform/ui/FuiObjectPool'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import { fuiHooks } from '#platform/ui/hooks'
import { registerKind } from '#platform/ui/kinds'
import { ListFiller } from '#platform/ui/ListFiller'
import { ListSelection } from '#platform/ui/ListSelection'
import { requestLayout } from '#platform/ui/layouts'
import type { ListForm, ListLayout } from '#platform/ui/placeRows'
import { forgetPlace, isVertical, placeRows } from '#platform/ui/placeRows'
import { LEAST_OVERLAP, VirtualRows } from '#platform/ui/VirtualRows'
import type { Align, VerticalAlign } from '#platform/util/align'
import type { Size } from '#platform/util/geometry'
import { modulo } from '#platform/util/ScrollAxis'

export type { ListLayout } from '#platform/ui/placeRows'
// biome-ignore lint/suspicious/noExplicitAny: the caller knows which class its rows have
export type ItemRenderer = (index: number, item: any) => void
// biome-ignore lint/suspicious/noExplicitAny: the caller knows which class its rows have
export type ItemClickListener = (item: any, event: FuiEvent) => void

type SelectedTrigger = 'touch-begin' | 'click'

/** Rows whose width was changed by a list, which has to be undone when another list takes them. */
const resizedRows = new WeakSet<FuiObject>()

/** How often the list's length is computed again because rows turned out to have another size. */
const MAX_PASSES = 10

const TRIGGERS = { 'touch-begin': FuiEvents.TOUCH_BEGIN, click: FuiEvents.CLICK }

/**
 * Places rows, fills them by `itemRenderer`, and handles their selection. A plain list has a row for each item, a
 * virtual one only for the items in view.
 */
export class FuiList extends FuiComponent {
  itemRenderer: ItemRenderer | null = null
  /** URL of the item from which rows are made. */
  defaultItem = ''
  selectionMode: 'single' | 'multiple' | 'none' = 'single'
  scrollItemToViewOnClick = true
  /**
   * The list's width for which its rows were designed; 0 keeps the rows' size in a list of any width. In a wider list a
   * single column is stretched; otherwise more columns are added, and the rows are scaled a little so that they fill the
   * width.
   */
  drawnWidth = 0
  /** The list's height for which the cells of a single line were designed; 0 keeps their height. */
  drawnHeight = 0
  readonly pool = new FuiObjectPool()

  private readonly form: Omit<ListForm, 'width' | 'height'> = { layout: 'column', lineGap: 0, columnGap: 0, align: 'left', verticalAlign: 'top' }
  private readonly selection = new ListSelection(this)
  private readonly filler = new ListFiller(this)
  private readonly taps = new GuardedEmitter()
  private virtual: VirtualRows | null = null
  private _selectedTrigger: SelectedTrigger = 'click'
  private content: Size = { width: 0, height: 0 }
  private isPlacing = false

  // --- how rows stand

  get layout(): ListLayout {
    return this.form.layout
  }

  set layout(value: ListLayout) {
    // Rows that are still placed as before would seem to have been moved by code.
    if (value !== this.form.layout) for (const row of this.children) forgetPlace(row)
    this.reform('layout', value)
  }

  /** The distance between rows that lie one above the other. */
  get lineGap(): number {
    return this.form.lineGap
  }

  set lineGap(value: number) {
    this.reform('lineGap', value)
  }

  get columnGap(): number {
    return this.form.columnGap
  }

  set columnGap(value: number) {
    this.reform('columnGap', value)
  }

  /** Alignment of the rows while they take less room than the list has. */
  get align(): Align {
    return this.form.align
  }

  set align(value: Align) {
    this.reform('align', value)
  }

  get verticalAlign(): VerticalAlign {
    return this.form.verticalAlign
  }

  set verticalAlign(value: VerticalAlign) {
    this.reform('verticalAlign', value)
  }

  private reform<K extends keyof typeof this.form>(member: K, value: (typeof this.form)[K]): void {
    if (value === this.form[member]) return
    this.form[member] = value
    this.reshape()
  }

  get fuiForm(): ListForm {
    const [left, top, right, bottom] = this.fuiMargins
    const zoom = this.scrollPane?.fuiZoom ?? 1
    return { ...this.form, width: (this.width - left - right) / zoom, height: (this.height - top - bottom) / zoom }
  }

  /** The factor by which the rows of several columns are enlarged. */
  private zoom(): number {
    const cell = this.drawnWidth > 0 && this.layout === 'flowRow' ? FuiPackage.itemByUrl(this.defaultItem) : null
    if (!cell) return 1
    const { columnGap: gap, lineGap } = this
    const pitch = cell.width + gap
    const lengthOf = (columns: number) => columns * pitch - gap
    const beside = this.drawnWidth - lengthOf(Math.max(1, Math.floor((this.drawnWidth + gap + LEAST_OVERLAP) / pitch)))
    const room = this.width - beside
    const zoom = room / lengthOf(Math.max(1, Math.round((room + gap) / pitch)))
    // Lines that fit as drawn stay whole, even if that leaves a little of the width.
    const [, top, , bottom] = this.fuiMargins
    const height = this.height - top - bottom
    const lines = Math.floor((height + lineGap) / (cell.height + lineGap))
    return lines > 0 ? Math.min(zoom, height / (lines * (cell.height + lineGap) - lineGap)) : zoom
  }

  /** Stretches a row of a single column to the list's width, and a cell of a single line to its height. */
  fuiFitRow(row: FuiObject): void {
    const [across, drawn] = this.layout === 'row' ? (['height', this.drawnHeight] as const) : (['width', this.drawnWidth] as const)
    const more = drawn > 0 && (this.layout === 'row' || this.layout === 'column') ? this[across] - drawn : 0
    if (more === 0 && !resizedRows.has(row)) return
    resizedRows.add(row)
    row[across] = (row.packageItem?.[across] ?? row[across]) + more
  }

  private reshape(): void {
    if (this.scrollPane) this.scrollPane.fuiZoom = this.zoom()
    if (this.virtual) this.virtual.reshape()
    else requestLayout(this)
  }

  protected override fuiResized(): void {
    super.fuiResized()
    this.reshape()
  }

  override fuiChildrenChanged(): void {
    if (!this.isPlacing && !this.virtual?.isBuilding) requestLayout(this)
  }

  override fuiLayout(): void {
    if (this.virtual) this.virtual.update()
    else {
      // Prevents another layout, because the list places the rows itself here.
      this.isPlacing = true
      for (const row of this.children) this.fuiFitRow(row)
      this.content = placeRows(this.children, this.fuiForm)
      this.isPlacing = false
    }
    super.fuiLayout()
  }

  protected override fuiSizeContent(pane: FuiScrollPane): void {
    if (!this.virtual) pane.fuiSetContentSize(this.content.width, this.content.height)
  }

  // --- items

  get numItems(): number {
    return this.virtual ? this.virtual.count : this.numChildren
  }

  /** Renders all rows, even if the number stays the same. */
  set numItems(value: number) {
    if (this.isDisposed) return
    if (!this.defaultItem) {
      fuiHooks.log('error', 'numItems', `list "${this.name}" has no defaultItem`)
      return
    }
    const count = Math.max(0, Math.floor(value) || 0)
    this.selection.cut(count)
    if (this.virtual) {
      this.virtual.render(count)
      return
    }
    while (this.numChildren > count) this.returnToPool(this.children[this.numChildren - 1])
    for (let i = this.numChildren; i < count; i++) this.addFromPool()
    this.refresh()
  }

  /** Makes the list virtual. With `loop` the items repeat endlessly. */
  setVirtual(loop = false): void {
    if (this.virtual) return
    if (!this.scrollPane) this.fuiSetScrollPane(new FuiScrollPane(this, { axis: isVertical(this.layout) ? 'y' : 'x' }))
    this.returnAllToPool()
    this.virtual = new VirtualRows(this, this.scrollPane as FuiScrollPane, loop)
  }

  get fuiIsVirtual(): boolean {
    return this.virtual !== null
  }

  /** Renders the existing rows again. Scroll position and selection stay. */
  refresh(): void {
    if (this.virtual) {
      this.virtual.render(this.virtual.count)
      return
    }
    for (const [i, row] of [...this.children].entries()) {
      // The renderer may remove rows.
      const item = this.children[i] === row ? i : this.getChildIndex(row)
      if (item >= 0) this.fuiRender(row, item)
    }
  }

  fuiRender(row: FuiObject, item: number): void {
    if (this.virtual) this.selection.apply(row, item)
    if (this.itemRenderer) guard(this.itemRenderer, this, item, row)
  }

  /** The item's row; null if none exists at the moment. */
  itemAt(itemIndex: number): FuiObject | null {
    return this.getChildAt(this.itemIndexToChildIndex(itemIndex))
  }

  childIndexToItemIndex(childIndex: number): number {
    if (this.virtual) return this.virtual.slots[childIndex]?.item ?? -1
    return this.children[childIndex] ? childIndex : -1
  }

  /** -1 if the item has no row at the moment. In a loop, an item may have two rows; the first one counts. */
  itemIndexToChildIndex(itemIndex: number): number {
    if (this.virtual) return this.virtual.slots.findIndex((slot) => slot.item === itemIndex)
    return this.children[itemIndex] ? itemIndex : -1
  }

  /**
   * Fills the list with `real` items once their rows have been made, which is spread over several frames. The shared
   * pool then has `preload` rows.
   */
  asyncNumItems(real: number, preload: number, done?: () => void): void {
    this.filler.fill(real, preload, done)
  }

  // --- rows and pools

  override addChildAt<T extends FuiObject>(child: T, index: number): T {
    if (child.parent !== this) forgetPlace(child)
    super.addChildAt(child, index)
    if (child instanceof FuiButton) {
      child.selected = false
      child.changeStateOnClick = false
    }
    child.on(TRIGGERS[this._selectedTrigger], this.tapped, this)
    return child
  }

  override removeChildAt(index: number, dispose = false): FuiObject | null {
    const child = super.removeChildAt(index, dispose)
    if (!child) return null
    for (const type of Object.values(TRIGGERS)) child.off(type, this.tapped, this)
    this.selection.forget(child)
    return child
  }

  /** Adds a row at the end, from the pool if possible. */
  addFromPool(url = this.defaultItem): FuiObject | null {
    const row = this.pool.getObject(url)
    return row && this.addChild(row)
  }

  returnToPool(child: FuiObject): void {
    if (child.parent !== this) return
    this.removeChild(child)
    this.pool.returnObject(child)
  }

  returnAllToPool(): void {
    while (this.numChildren > 0) this.returnToPool(this.children[this.numChildren - 1])
  }

  /** Moves rows, and the list's own pool, to the shared pool, from which other lists take them. */
  removeChildrenToCommPool(first = 0, last = -1): void {
    const end = last < 0 || last >= this.numChildren ? this.numChildren - 1 : last
    for (let i = first; i <= end; i++) {
      const row = this.removeChildAt(first)
      if (row) FuiObjectPool.common.returnObject(row)
    }
    this.pool.fuiMoveTo(FuiObjectPool.common)
  }

  protected override fuiDisposeChildren(): void {
    super.fuiDisposeChildren()
    this.pool.clear()
  }

  // --- selection and clicks

  /** -1 if none is selected. Setting it calls no listeners. */
  get selectedIndex(): number {
    return this.selection.index
  }

  set selectedIndex(value: number) {
    this.selection.select(value)
  }

  clearSelection(): void {
    this.selection.clear()
  }

  get selectedTrigger(): SelectedTrigger {
    return this._selectedTrigger
  }

  set selectedTrigger(value: SelectedTrigger) {
    for (const row of this.children) {
      row.off(TRIGGERS[this._selectedTrigger], this.tapped, this)
      row.on(TRIGGERS[value], this.tapped, this)
    }
    this._selectedTrigger = value
  }

  selectedOnTouchStart(): void {
    this.selectedTrigger = 'touch-begin'
  }

  selectedOnCLICK(): void {
    this.selectedTrigger = 'click'
  }

  onItemClick(fn: ItemClickListener, owner?: object): void {
    this.taps.on('tap', fn, owner)
  }

  offItemClick(fn: ItemClickListener, owner?: object): void {
    this.taps.off('tap', fn, owner)
  }

  /** The row is selected before the listeners are called, so that they can change the selection back. */
  private tapped(tap: FuiEvent): void {
    const row = tap.sender
    if (row.parent !== this) return
    this.selection.tap(row)
    if (this.scrollItemToViewOnClick) this.scrollToView(this.childIndexToItemIndex(this.getChildIndex(row)), true)
    const event = new FuiEvent(FuiEvents.ITEM_CLICK, tap.initiator, { pos: tap.pos, id: tap.id, button: tap.button, touch: tap.touch, detail: row }, this)
    this.taps.emit('tap', row, event)
    this.fuiEmit(FuiEvents.ITEM_CLICK, event)
    // The listeners know only this event, but what they want to stop is the tap.
    if (event.fuiStopped) tap.stopPropagation()
  }

  // --- the view

  /** Scrolls only as far as needed, or with `setFirst` until the item is the first in view. */
  scrollToView(index: number, animated = false, setFirst = false): void {
    const pane = this.scrollPane
    if (!pane || !(index >= 0 && index < this.numItems)) return
    this.ensureSize()
    const axis = isVertical(this.layout) ? pane.fuiY : pane.fuiX
    const [start, end] = this.rangeOf(index)
    const from = axis.roundLength > 0 ? modulo(start - axis.at, axis.roundLength) : start - axis.at
    const isInView = from >= 0 && from + end - start <= axis.view
    if (isInView && !setFirst) return
    const alignsEnd = !setFirst && axis.roundLength === 0 && from > 0 && end - start <= axis.view
    const place = () => {
      const range = this.rangeOf(index)
      return alignsEnd ? range[1] - axis.view : range[0]
    }
    pane.fuiScroll(axis === pane.fuiX ? place : null, axis === pane.fuiY ? place : null, animated)
  }

  /**
   * Where an item begins and ends along the scroll direction; with pages, where its page does. For items that have been
   * removed meanwhile it is the last item.
   */
  private rangeOf(index: number): [start: number, end: number] {
    const item = Math.min(index, this.numItems - 1)
    if (item < 0) return [0, 0]
    if (this.virtual) return this.virtual.rangeOf(item)
    const row = this.children[item]
    if (isVertical(this.layout)) return [row.fuiTop, row.fuiTop + row.height]
    if (this.layout !== 'page') return [row.fuiLeft, row.fuiLeft + row.width]
    const { width } = this.fuiForm
    const start = Math.floor(row.fuiLeft / width) * width
    return [start, start + width]
  }

  /** The index of the first item in view. */
  get firstInView(): number {
    if (this.virtual) return this.virtual.slots[0]?.item ?? 0
    this.ensureSize()
    const pane = this.scrollPane
    const at = (isVertical(this.layout) ? pane?.posY : pane?.posX) ?? 0
    return Math.max(
      0,
      this.children.findIndex((row, i) => row.fuiShown && this.rangeOf(i)[1] - at > LEAST_OVERLAP),
    )
  }

  /** The row in the middle of the view. Can be computed before any row exists. */
  get apexIndex(): number {
    const item = FuiPackage.itemByUrl(this.defaultItem)
    if (!item) return 0
    const { width, height, lineGap, columnGap } = this.fuiForm
    return isVertical(this.layout) ? Math.floor(height / 2 / (item.height + lineGap)) : Math.floor(width / 2 / (item.width + columnGap))
  }

  /** Makes the list at once as long as its first `count` rows. */
  resizeToFit(count = this.numItems, minSize = 0): void {
    const [left, top, right, bottom] = this.fuiMargins
    for (let pass = 0; pass < MAX_PASSES; pass++) {
      this.ensureSize()
      const length = Math.max(minSize, this.lengthOf(count))
      const { width, height } = this
      if (isVertical(this.layout)) this.height = length + top + bottom
      else this.width = length + left + right
      // A longer list shows further rows, which haven't been measured yet.
      if (!this.virtual || (width === this.width && height === this.height)) return
    }
  }

  private lengthOf(count: number): number {
    if (this.virtual) return this.virtual.lengthOf(count)
    const ranges = this.children.slice(0, count).flatMap((row, i) => (row.fuiShown ? [this.rangeOf(i)] : []))
    return ranges.length > 0 ? Math.max(...ranges.map((range) => range[1])) - ranges[0][0] : 0
  }
}

registerKind('list', FuiList)
