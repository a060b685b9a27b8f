import { FuiComponent } from '#platform/ui/FuiComponent'
import { itemCellIn } from '#widgets/features/items/cells'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'

/** Invisible cells above the picture of the season's rewards. A press on one shows the tips of the reward. */
export class PassCheckChartTips extends FuiComponent {
  setChartReward(): void {
    for (const [i, reward] of (PassCheckModel.inst.season?.getBonusList() ?? []).entries()) {
      const holder = this.findChild<FuiComponent>(`tipPos${i}`)
      if (!holder) continue
      const cell = itemCellIn(holder)
      cell.initView(reward)
      cell.alpha = 0
    }
  }
}
