import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { PassCheckRewardItem } from '#modules/UiPassCheck/reward/PassCheckRewardItem'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'

/** The next big reward, beside the track. Levels of the advanced pass have their lock here even if the player owns the pass. */
export class PassCheckRewardBigItem extends MyFuiComponent {
  private btnItem!: PassCheckRewardItem

  override onConstruct(): void {
    super.onConstruct()
    this.btnItem.touchable = false
    this.btnItem.hideSelectBg(true)
  }

  setBigItemData(row: PassCheckLevelTypeData): void {
    this.btnItem.setRewardItem(row, 0, 0)
  }
}
