/*
 * A tab button with a mark in its corner component that starts switched off, and that `setDot`
 * switches between an exclamation mark and nothing.
 */
import { RedDotType } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RedDotCom } from '#widgets/marks/RedDotCom'

/** A tab of the single-window store. */
export class UIPageBtn extends MyComponent(FuiButton) {
  private dotCom!: FuiComponent
  private dot!: RedDotCom

  override onConstruct(): void {
    super.onConstruct()
    // `setDot` writes to this object, so it has to exist before the call below.
    this.dot = RedDotCom.create(this.dotCom)
    this.setDot(false)
  }

  setDot(isOn: boolean): void {
    this.dot.type = isOn ? RedDotType.EXCLAM : RedDotType.NONE
  }
}
