import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ControllerData } from '#platform/ui/format'
import { reportMissing } from '#platform/ui/missingNames'

/** Something that depends on the shown page. */
export interface PageBound {
  fuiPageChanged(controller: FuiController): void
}

type Changed = (controller: FuiController) => void

/** A set of pages, of which a component shows one. Objects are shown, moved, coloured and filled by page. */
export class FuiController {
  readonly name: string
  private readonly _ids: string[]
  private readonly _names: string[]
  private readonly _actions: NonNullable<ControllerData['actions']>
  private readonly _listeners = new GuardedEmitter()
  private _index: number
  /** Copied on write: a page change walks the ones that were there. */
  private _gears: readonly PageBound[] = []
  private _late: readonly PageBound[] = []

  constructor(
    readonly fuiOwner: FuiComponent,
    data: ControllerData,
  ) {
    this.name = data.name
    this._ids = data.pages.map(([id]) => id)
    this._names = data.pages.map(([, name]) => name)
    this._actions = data.actions ?? []
    this._index = Math.min(data.start ?? 0, data.pages.length - 1)
  }

  /** From 0, -1 without pages. */
  get selectedIndex(): number {
    return this._index
  }

  /** False is page 0, true page 1. A page that the package lacks is reported and changes nothing: ask `hasPage` first where it may be absent. */
  set selectedIndex(page: number | boolean) {
    const index = Number(page)
    if (index === this._index) return
    if (!(index in this._ids)) {
      this._reportPage(index)
      return
    }
    this._index = index
    for (const bound of this._gears) bound.fuiPageChanged(this)
    for (const bound of this._late) bound.fuiPageChanged(this)
    // A gear may have turned the page again; then the actions have run already.
    if (index === this._index) this._act()
    this._listeners.emit('changed', this)
  }

  get selectedPage(): string {
    return this._names[this._index] ?? ''
  }

  set selectedPage(name: string | number) {
    if (this.hasPage(String(name))) this.selectedIndex = this._names.indexOf(String(name))
    else this._reportPage(name)
  }

  /** By the page's id in the package, which stays when pages are reordered. */
  get selectedPageId(): string {
    return this._ids[this._index] ?? ''
  }

  set selectedPageId(id: string) {
    if (this._ids.includes(id)) this.selectedIndex = this._ids.indexOf(id)
  }

  /** A number is the page's place, a text its name; false is page 0, true page 1. */
  hasPage(page: string | number | boolean): boolean {
    return typeof page === 'string' ? this._names.includes(page) : Number(page) in this._ids
  }

  private _reportPage(page: string | number): void {
    reportMissing(this.fuiOwner, `page of controller "${this.name}" called`, page)
  }

  /** Adds a page at the end, at run time. */
  addPage(name: string): void {
    let id = this._ids.length
    while (this._ids.includes(String(id))) id++
    this._ids.push(String(id))
    this._names.push(name)
    if (this._index < 0) this.selectedIndex = 0
  }

  onChanged(fn: Changed, owner?: object): void {
    this._listeners.on('changed', fn, owner)
  }

  offChanged(fn: Changed, owner?: object): void {
    this._listeners.off('changed', fn, owner)
  }

  /** null: no such page. */
  fuiPageId(name: string): string | null {
    return this._ids[this._names.indexOf(name)] ?? null
  }

  get fuiPageIds(): readonly string[] {
    return this._ids
  }

  /** Gears are told first, then what is linked to the controller (`late`: buttons, scroll panes), then the listeners. */
  fuiBind(bound: PageBound, late = false): void {
    this.fuiUnbind(bound)
    if (late) this._late = [...this._late, bound]
    else this._gears = [...this._gears, bound]
  }

  fuiUnbind(bound: PageBound): void {
    if (this._gears.includes(bound)) this._gears = this._gears.filter((one) => one !== bound)
    if (this._late.includes(bound)) this._late = this._late.filter((one) => one !== bound)
  }

  private _act(): void {
    const id = this.selectedPageId
    for (const action of this._actions) {
      if (action.page !== id) continue
      if (action.play) this.fuiOwner.findTransition(action.play)?.play()
      if (action.stop) this.fuiOwner.findTransition(action.stop)?.stop()
      if (action.touch) {
        const child = this.fuiOwner.findChild(action.touch[0])
        if (child) child.touchable = action.touch[1]
      }
      if (action.set) {
        const other = this.fuiOwner.findController(action.set[0])
        if (other) other.selectedPageId = action.set[1]
      }
    }
  }
}
