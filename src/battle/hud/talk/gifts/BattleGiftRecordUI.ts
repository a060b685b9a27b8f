/*
 * Sets up RecentLines for gifts, with the row to use and the configured limits for number and
 * time.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import type { GiftRecord } from '#battle/hud/talk/gifts/GiftRecord'
import { RecentLines } from '#battle/hud/talk/RecentLines'
import { CommConfig } from '#tables/readers/CommConfig'

/** The gifts that players of this battle have just got. */
export class BattleGiftRecordUI extends RecentLines<GiftRecord> {
  protected readonly rowItem = 'GiftRecordItem'
  protected readonly maxLines = CommConfig.inst.battleGiftRecordDispLimit
  protected readonly lifeSeconds = CommConfig.inst.battleGiftRecordTimeLimit

  override addRecord(gift: GiftRecord): void {
    // Marks a copy, so the caller's object stays untouched when the row later sets uiIsNew to
    // false.
    super.addRecord({ ...gift, uiIsNew: true })
  }
}

bindToBattleChild(BattleGiftRecordUI, 'UISkin', 'giftRecordUI')
