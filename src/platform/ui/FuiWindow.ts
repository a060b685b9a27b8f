import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

export class FuiWindow extends FuiComponent {
  contentPane: FuiComponent | null = null
  fullScreen = false
  modal = false
  dragArea: FuiObject | null = null

  get isShowing(): boolean {
    return this.parent !== null
  }

  get isTop(): boolean {
    return false
  }

  show(): void {}

  hide(): void {}

  hideNow(): void {}

  showAnimation(): void {
    this.onShown()
  }

  hideAnimation(): void {
    this.hideNow()
  }

  onShown(): void {}

  onHide(): void {}
}
