import type { FuiController } from '#platform/ui/FuiController'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'

/** From this share of the view on a drag turns the page. */
const TURN_SHARE = 1 / 3

/** The view as a page: content that moves by whole views, in step with a controller. */
export class ScrollPages {
  private _controller: FuiController | null = null
  /** Page at which a drag began. */
  private _from: number | null = null

  /** `name`: the controller that the package names. It may belong to the component around the owner, which isn't there yet. */
  constructor(
    private readonly _pane: FuiScrollPane,
    private _name: string,
  ) {}

  get index(): number {
    const axis = this._pane.fuiMain
    return axis.view > 0 ? Math.round(axis.hold(axis.at) / axis.view) : 0
  }

  get controller(): FuiController | null {
    return this._controller
  }

  set controller(value: FuiController | null) {
    this._name = ''
    if (value === this._controller) return
    this._controller?.offChanged(this._turned, this)
    this._controller = value
    value?.onChanged(this._turned, this)
    this.tell()
  }

  /** The pane rests on a page: the controller follows. */
  tell(): void {
    if (this._name) {
      const { owner } = this._pane
      const named = owner.findController(this._name) ?? owner.parent?.findController(this._name)
      if (named) this.controller = named
    }
    if (this._controller?.hasPage(this.index)) this._controller.selectedIndex = this.index
  }

  grab(): void {
    this._from = this.index
  }

  letGo(): void {
    this._from = null
  }

  /** A drag turns one page at most. */
  settle(at: number): number {
    const { view } = this._pane.fuiMain
    if (this._from === null) return Math.round(at / view) * view
    const way = at - this._from * view
    const turn = Math.abs(way) > view * TURN_SHARE ? Math.sign(way) : 0
    return (this._from + turn) * view
  }

  private _turned(controller: FuiController): void {
    if (controller.selectedIndex !== this.index) this._pane.pageIndex = controller.selectedIndex
  }
}
