import { showBadge, vipLevels } from '#modules/VIP/noble'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { fillList } from '#widgets/features/offers/fillList'

/** Lists the weekly rewards of each level. */
export class BenefitWindow extends DialogWindow {
  protected override frameOptions = { showClose: true }
  private lstReward!: FuiList

  override onStartUp(): void {
    fillList(this.lstReward, 'VIP/benefitItem', vipLevels(), (row: FuiComponent, { level, weekBonus }) => {
      showBadge(row.getChild('vipIcon'), level)
      fillList(row.getChild('lstBonus'), 'commui/ItemBox', RewardUtil.analysisBonus(weekBonus) ?? [], (box: ItemBox, reward) => box.initView(reward))
    })
  }
}
