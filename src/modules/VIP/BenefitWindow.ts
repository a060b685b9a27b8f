import { showBadge, vipLevels } from '#modules/VIP/noble'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { showNamedRewards } from '#widgets/features/offers/showNamedRewards'

/** Lists the weekly rewards of each level. */
export class BenefitWindow extends DialogWindow {
  private lstReward!: FuiList

  override onStartUp(): void {
    const levels = vipLevels()
    this.lstReward.itemRenderer = (index, row: FuiComponent) => {
      showBadge(row.getChild('vipIcon'), levels[index].level)
      showNamedRewards(row.getChild('lstBonus'), levels[index].weekBonus)
    }
    this.lstReward.numItems = levels.length
  }
}
