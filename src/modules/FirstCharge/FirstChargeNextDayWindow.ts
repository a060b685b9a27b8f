import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { addRewards } from '#modules/FirstCharge/addRewards'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Bonus } from '#session/rules/RewardUtil'

/** A part of the reward list that the popup doesn't show. */
const HIDDEN_CHILD = 'n83'

/** Shows the package that can be claimed tomorrow. Each instance is shown only once. */
export class FirstChargeNextDayWindow extends OwnedWindow {
  private rewardPos!: FuiComponent

  present(bonus: Bonus): this {
    const hidden = addRewards(this.rewardPos, bonus).findChild(HIDDEN_CHILD)
    if (hidden) hidden.visible = false
    this.show()
    return this
  }

  @Click('btnCome')
  onCome(): void {
    this.dispose()
  }
}
