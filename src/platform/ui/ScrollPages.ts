import type { FuiController } from '#platform/ui/FuiController'
import type { FuiScrollPane } from '#platform/ui/FuiScrollPane'

/** Dragging by more than this share of the view turns the page. */
const TURN_SHARE = 1 / 3

/** Pages of a scroll pane, each as large as the view, in step with a controller. */
export class ScrollPages {
  private _controller: FuiController | null = null
  /** The page on which a drag began. */
  private from: number | null = null

  /** `name`: the controller's name in the package. It is looked up later, because it may belong to the parent, which isn't complete yet. */
  constructor(
    private readonly pane: FuiScrollPane,
    private name: string,
  ) {}

  get index(): number {
    const axis = this.pane.fuiMain
    return axis.view > 0 ? Math.round(axis.clamp(axis.at) / axis.view) : 0
  }

  get controller(): FuiController | null {
    return this._controller
  }

  set controller(value: FuiController | null) {
    this.name = ''
    if (value === this._controller) return
    this._controller?.offChanged(this.turned, this)
    this._controller = value
    value?.onChanged(this.turned, this)
    this.tell()
  }

  /** Called when the pane has stopped on a page: selects that page in the controller. */
  tell(): void {
    if (this.name) {
      const { owner } = this.pane
      const named = owner.findController(this.name) ?? owner.parent?.findController(this.name)
      if (named) this.controller = named
    }
    if (this._controller?.hasPage(this.index)) this._controller.selectedIndex = this.index
  }

  grab(): void {
    this.from = this.index
  }

  letGo(): void {
    this.from = null
  }

  /** Where a drag that would end at `at` stops. It turns one page at most. */
  restPosition(at: number): number {
    const { view } = this.pane.fuiMain
    if (this.from === null) return Math.round(at / view) * view
    const way = at - this.from * view
    const turn = Math.abs(way) > view * TURN_SHARE ? Math.sign(way) : 0
    return (this.from + turn) * view
  }

  private turned(controller: FuiController): void {
    if (controller.selectedIndex !== this.index) this.pane.pageIndex = controller.selectedIndex
  }
}
