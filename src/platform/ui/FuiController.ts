import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ControllerData } from '#platform/ui/format'
import { reportMissing } from '#platform/ui/missingNames'

/** What a controller tells of a new page. */
export interface PageBound {
  fuiPageChanged(controller: FuiController): void
}

type Changed = (controller: FuiController) => void

/** A set of pages, one of which is shown. Objects can have other properties on each page. */
export class FuiController {
  readonly name: string
  private readonly ids: string[]
  private readonly names: string[]
  private readonly actions: NonNullable<ControllerData['actions']>
  private readonly listeners = new GuardedEmitter()
  private index: number
  /** Replaced on each change, so that a page change calls the ones that were there when it began. */
  private gears: readonly PageBound[] = []
  private late: readonly PageBound[] = []

  constructor(
    readonly fuiOwner: FuiComponent,
    data: ControllerData,
  ) {
    this.name = data.name
    this.ids = data.pages.map(([id]) => id)
    const hidesNames = !data.named && fuiOwner.packageItem?.owner.fuiIsForeign
    this.names = data.pages.map(([, name]) => (hidesNames ? '' : name))
    this.actions = data.actions ?? []
    this.index = Math.min(data.start ?? 0, data.pages.length - 1)
  }

  /** -1 if there are no pages. */
  get selectedIndex(): number {
    return this.index
  }

  /**
   * `false` means page 0 and `true` page 1. A page that the package lacks is reported and changes nothing; check
   * `hasPage` first if it may be missing.
   */
  set selectedIndex(page: number | boolean) {
    const index = Number(page)
    if (index === this.index) return
    if (!(index in this.ids)) {
      this.reportPage(index)
      return
    }
    this.index = index
    for (const bound of this.gears) bound.fuiPageChanged(this)
    for (const bound of this.late) bound.fuiPageChanged(this)
    // If a gear has changed the page again, the actions have already run.
    if (index === this.index) this.act()
    this.listeners.emit('changed', this)
  }

  get selectedPage(): string {
    return this.names[this.index] ?? ''
  }

  set selectedPage(name: string | number) {
    if (this.hasPage(String(name))) this.selectedIndex = this.names.indexOf(String(name))
    else this.reportPage(name)
  }

  /** Ids stay the same when the package's pages are reordered. */
  get selectedPageId(): string {
    return this.ids[this.index] ?? ''
  }

  set selectedPageId(id: string) {
    if (this.ids.includes(id)) this.selectedIndex = this.ids.indexOf(id)
  }

  /** By index or name. `false` means page 0 and `true` page 1. */
  hasPage(page: string | number | boolean): boolean {
    return typeof page === 'string' ? this.names.includes(page) : Number(page) in this.ids
  }

  private reportPage(page: string | number): void {
    reportMissing(this.fuiOwner, `page of controller "${this.name}" called`, page)
  }

  /** Adds a page at the end. */
  addPage(name: string): void {
    let id = this.ids.length
    while (this.ids.includes(String(id))) id++
    this.ids.push(String(id))
    this.names.push(name)
    if (this.index < 0) this.selectedIndex = 0
  }

  onChanged(fn: Changed, owner?: object): void {
    this.listeners.on('changed', fn, owner)
  }

  offChanged(fn: Changed, owner?: object): void {
    this.listeners.off('changed', fn, owner)
  }

  /** null if there is no such page. */
  fuiPageId(name: string): string | null {
    return this.ids[this.names.indexOf(name)] ?? null
  }

  get fuiPageIds(): readonly string[] {
    return this.ids
  }

  /** Gears are called first, then `late` ones (buttons and scroll panes), then the event's listeners. */
  fuiBind(bound: PageBound, late = false): void {
    this.fuiUnbind(bound)
    if (late) this.late = [...this.late, bound]
    else this.gears = [...this.gears, bound]
  }

  fuiUnbind(bound: PageBound): void {
    if (this.gears.includes(bound)) this.gears = this.gears.filter((one) => one !== bound)
    if (this.late.includes(bound)) this.late = this.late.filter((one) => one !== bound)
  }

  private act(): void {
    const id = this.selectedPageId
    for (const action of this.actions) {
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
