/*
 * Fills a virtual list with the levels that have a big reward, and shows the money of the level 1
 * bonus in a separate text. The rows are filtered and sorted once, when the window starts, and the
 * renderer then reads them by index.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { ownAchievements } from '#modules/PersonalSet/achievements/achievements'
import { ProfileDialog } from '#modules/PersonalSet/ProfileDialog'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { AchievementlevelUpExpTypeData } from '#tables/readers/AchievementlevelUpExpConfig'
import { AchievementlevelUpExpConfig } from '#tables/readers/AchievementlevelUpExpConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage } from '#widgets/selectPage'

class AchiRewardItem extends MyFuiComponent {
  private txtLv!: FuiTextField
  private lstItem!: FuiList

  /**
   * Rows of a virtual list are reused, so the "finish" page is set in both cases and the items are
   * filled even when there are none.
   */
  initData({ level, bonusLevel }: AchievementlevelUpExpTypeData, isReached: boolean): void {
    this.txtLv.text = level
    selectPage(this, 'finish', isReached)
    fillList(this.lstItem, 'commui/ItemBox', RewardUtil.analysisBonus(bonusLevel) ?? [], (cell: ItemBox, item) => {
      cell.initView(item)
      cell.itemBaseBox.showItemAni()
    })
  }
}

/** Lists the big rewards by level. Those that are not reached yet come first. */
export class PersonalAchiRewardWindow extends ProfileDialog {
  private txtReward!: FuiTextField
  private lstReward!: FuiList

  protected override initComponents(): void {
    this.registerComponent('AchiRewardItem', AchiRewardItem)
  }

  protected override initEvent(): void {
    this.lstReward.setVirtual()
  }

  override onStartUp(): void {
    const levels = AchievementlevelUpExpConfig.inst
    // Reads the player's level at each call, so a row rendered later shows the level of that
    // moment, while the order stays as it was sorted.
    const isReached = ({ level }: AchievementlevelUpExpTypeData) => level <= ownAchievements().level
    // `filter` makes a new array, so sorting leaves the table's own order alone. False counts as 0
    // and true as 1: at level 12, the rows 5, 10, 15, 20 become 15, 20, 5, 10.
    const rows = levels.dicList.filter((row) => row.bonusLevel).sort((a, b) => Number(isReached(a)) - Number(isReached(b)) || a.level - b.level)
    this.txtReward.text = levels.getTypeData(1)?.bonus?.smoney
    this.lstReward.itemRenderer = (index, row) => (row as AchiRewardItem).initData(rows[index], isReached(rows[index]))
    this.lstReward.numItems = rows.length
  }
}
