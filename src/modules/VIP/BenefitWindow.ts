/*
 * Fills a dialog with a row for each VIP level, showing its badge and weekly bonus, marks the
 * player's own level and scrolls to it.
 */
import { myNoble, showBadge, vipLevels } from '#modules/VIP/noble'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPageIfThere } from '#widgets/selectPage'

/** Lists the weekly rewards of each level, beginning at the player's own. */
export class BenefitWindow extends DialogWindow {
  protected override frameOptions = { showClose: true }
  private lstReward!: FuiList

  override onStartUp(): void {
    fillList(this.lstReward, 'VIP/benefitItem', vipLevels(), (row: FuiComponent, { level, weekBonus }) => {
      showBadge(row.getChild('vipIcon'), level)
      selectPageIfThere(row, 'me', level === myNoble().level)
      // A bonus that yields no rewards gives an empty inner list.
      fillList(row.getChild('lstBonus'), 'commui/ItemBox', RewardUtil.analysisBonus(weekBonus) ?? [], (box: ItemBox, reward) => box.initView(reward))
    })
    // The row index is one below the level, so level 3 scrolls to index 2. Level 0 would give -1
    // and is held at 0.
    this.lstReward.scrollToView(Math.max(0, myNoble().level - 1), false, true)
  }
}
