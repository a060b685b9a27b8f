/*
 * Creates the dot inside "redDotBox" while the button is constructed, so the accessors work only
 * after that. Both setters write the same count, and any count above 0 reads as true.
 */
import { UIButton } from '#framework/ui/UIButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RedDotCom } from '#widgets/marks/RedDotCom'

/** A button with a red dot in its "redDotBox". */
export class RedPointButton extends UIButton {
  private dot!: RedDotCom

  override onConstruct(): void {
    super.onConstruct()
    this.dot = RedDotCom.create(this.getChild<FuiComponent>('redDotBox'))
    this.redDot = false
  }

  get redDot(): boolean {
    return (this.dot.num ?? 0) > 0
  }

  set redDot(hasNews: boolean) {
    this.dot.num = hasNews ? 1 : 0
  }

  set redDotNum(num: number) {
    this.dot.num = num
  }
}
