import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import type { FuiList } from '#platform/ui/FuiList'
import type { Bonus } from '#session/rules/RewardUtil'
import { showNamedRewards } from '#widgets/features/offers/showNamedRewards'

/** Shows the package that can be claimed tomorrow. Each instance is shown only once. */
export class FirstChargeNextDayWindow extends OwnedWindow {
  private rewardPos!: FuiList

  present(bonus: Bonus): this {
    showNamedRewards(this.rewardPos, bonus)
    this.show()
    return this
  }

  @Click('btnCome')
  onCome(): void {
    this.dispose()
  }
}
