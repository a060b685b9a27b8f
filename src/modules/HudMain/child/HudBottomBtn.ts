import { Controller } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { UIButton } from '#framework/ui/UIButton'
import type { FuiController } from '#platform/ui/FuiController'

/** The button's dot is part of its look, and doesn't compete with others. */
export class HudBottomBtn extends MyComponent(UIButton) {
  @Controller('free') private freeC!: FuiController

  setDot(on: boolean): void {
    this.freeC.selectedIndex = on
  }

  getDot(): boolean {
    return this.freeC.selectedIndex === 1
  }
}
