import { Controller } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { UIButton } from '#framework/ui/UIButton'
import type { FuiController } from '#platform/ui/FuiController'

/** A button whose dot is one of its controller's pages, not a `RedDotCom`. */
export class HudBottomBtn extends MyComponent(UIButton) {
  @Controller('free') private freeC!: FuiController

  setDot(on: boolean): void {
    this.freeC.selectedIndex = on
  }

  getDot(): boolean {
    return this.freeC.selectedIndex === 1
  }
}
