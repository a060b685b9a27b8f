import type { Id } from '#battle/define/snapshot'
import { BattleBarrageType, BattleChatChannel } from '#common/define/Enums'

/** A line of chat or a notice that flies over the battle. */
export class BattleBarrageInfo {
  channel = BattleChatChannel.System
  type = 0
  barrageType = BattleBarrageType.BARRAGE
  userID: Id = ''
  userName = ''
  desc = ''
  /** The text for a complaint, if it differs from `desc`. */
  desc4report?: string
  param?: { titleTxt?: string; roleTxt?: string; ctrlColor?: number }
  /** The server's time stamp. */
  createTime?: number
}
