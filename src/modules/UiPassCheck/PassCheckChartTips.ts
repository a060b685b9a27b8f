import { CommUI } from '#framework/ui/CommUI'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'

/** Invisible cells above the picture of the season's rewards. A press on one shows the tips of the reward. */
export class PassCheckChartTips extends FuiComponent {
  setChartReward(): void {
    for (const [i, reward] of (PassCheckModel.inst.season?.getBonusList() ?? []).entries()) {
      const holder = this.findChild<FuiComponent>(`tipPos${i}`)
      if (!holder) continue
      const cell = holder.getChildAt<ItemBaseBox>(0) ?? CommUI.itemBaseBox<ItemBaseBox>(holder)
      cell.initView(reward)
      cell.alpha = 0
    }
  }
}
