/*
 * A button that builds its own red dot in its `redDotBox` child and leaves setting it to others.
 */
import { MyComponent } from '#framework/module/MyComponent'
import { UIButton } from '#framework/ui/UIButton'
import { RedDotCom } from '#widgets/marks/RedDotCom'

export class HudRedButton extends MyComponent(UIButton) {
  redDot!: RedDotCom

  override onConstruct(): void {
    super.onConstruct()
    this.redDot = RedDotCom.create(this.getChild('redDotBox'))
  }
}
