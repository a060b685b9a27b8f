import { frames } from '#platform/engine/loop'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { uiStage } from '#platform/ui/stage'

/** Stops transitions that play automatically, in all children. */
function stopAutoPlay(component: FuiComponent): void {
  for (let i = 0, transition = component.getTransitionAt(0); transition; transition = component.getTransitionAt(++i)) {
    if (transition.autoPlay) transition.stop()
  }
  for (const child of component.children) {
    const inner = child instanceof FuiLoader ? child.component : child
    if (inner instanceof FuiComponent) stopAutoPlay(inner)
  }
}

/** A window. It is shown on the root's window layer, or as a plain child of any component. */
export class FuiWindow extends FuiComponent {
  fullScreen = false
  /** Puts the root's `modalLayer` below it. The game's windows have backdrops of their own instead: `showModal` of `BaseWindow`. */
  modal = false
  /** For a battle's own window, in which the second of two quick taps is always meant. */
  everyTapCounts = false
  /** Buttons that get new words still mean the same, so that whoever knows them can tap on at once. */
  wordsMayChange = false
  private _contentPane: FuiComponent | null = null
  private _dragArea: FuiObject | null = null
  /** True from the begin of the opening animation to the begin of the closing one. */
  private opened = false
  private leftIn = -1

  constructor() {
    super()
    this.fuiWatch()
  }

  get contentPane(): FuiComponent | null {
    return this._contentPane
  }

  /** The window's content. Both have the same size. */
  set contentPane(pane: FuiComponent | null) {
    if (pane === this._contentPane) return
    const old = this._contentPane
    if (old) {
      old.fuiRelations?.dispose()
      this.removeChild(old)
    }
    this._contentPane = pane
    if (!pane) return
    this.addChild(pane)
    this.setSize(pane.width, pane.height)
    pane.addRelation(this, 'size')
    this.addRelation(pane, 'size')
  }

  get dragArea(): FuiObject | null {
    return this._dragArea
  }

  /** Dragging this object moves the window. */
  set dragArea(area: FuiObject | null) {
    if (area === this._dragArea) return
    this._dragArea?.off(FuiEvents.TOUCH_BEGIN, this.dragBy, this)
    this._dragArea = area
    area?.on(FuiEvents.TOUCH_BEGIN, this.dragBy, this)
  }

  private dragBy(event: FuiEvent): void {
    if (event.button === 0) uiStage.root?.input.fuiDragBy(event.id, this)
  }

  get isShowing(): boolean {
    return this.parent !== null
  }

  /** Whether it is the topmost window of the window layer. */
  get isTop(): boolean {
    const windows = uiStage.root?.windowLayer.children.filter((child) => child instanceof FuiWindow)
    return windows?.pop() === this
  }

  show(): void {
    uiStage.root?.showWindow(this)
  }

  hide(): void {
    if (this.isShowing) this.hideAnimation()
  }

  /** The window isn't disposed and can be shown again. */
  hideNow(): void {
    this.opened = false
    uiStage.root?.removeWindowNow(this)
    this.onHide()
  }

  showAnimation(): void {
    this.onShown()
  }

  hideAnimation(): void {
    this.hideNow()
  }

  onShown(): void {}

  onHide(): void {}

  /** Disposing a visible window closes it too. */
  override dispose(): void {
    const { root, parent } = this
    super.dispose()
    if (root && parent === root.windowLayer) root.afterRemoval()
  }

  /** A window that gets another parent within one frame has been moved to another layer, not closed. */
  override fuiSetParent(parent: FuiComponent | null): void {
    if (!parent) this.leftIn = frames.count
    else if (this.leftIn !== frames.count) this.opened = false
    super.fuiSetParent(parent)
  }

  override fuiEnabled(): void {
    super.fuiEnabled()
    if (this.opened) return
    this.opened = true
    this.showAnimation()
  }

  override fuiDisabled(): void {
    stopAutoPlay(this)
    super.fuiDisabled()
  }
}
