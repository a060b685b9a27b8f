/*
 * Fills a notice with a player's role, name and text, and answers it with a ready-made cheer in
 * the channel Entire. The texts and the colour page come from the BattleBarrageInfo that the
 * creator of the notice has put together.
 */
import type { BattleBarrageInfo } from '#battle/comps/BattleBarrageInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { NoticeItemBase } from '#battle/hud/talk/barrage/NoticeItemBase'
import { broadcast } from '#battle/hud/talk/chat/sending'
import { anyOf } from '#common/ArrayUtil'
import { BattleChatChannel } from '#common/define/Enums'
import { isMe } from '#common/users'
import { selectPage } from '#widgets/selectPage'

const CHEERS = ['666', '厉害了 老铁', '优秀', '仰视大佬'] as const

/** A player on a winning streak is shown to the spectators; the others may cheer him. */
export class BattleAudienceTVRecommendNoticeItem extends NoticeItemBase {
  /**
   * The player whom the notice is about can't cheer himself.
   */
  override get canReply(): boolean {
    return !isMe(this.barrageInfo.userID)
  }

  protected fill({ userName, desc, param }: BattleBarrageInfo): void {
    this.getChild('txtRole').text = param?.roleTxt
    this.showTitle(userName)
    this.getChild('txtDesc').text = desc
    // Notices are used again, so page 0 is selected explicitly when param brings no colour.
    selectPage(this, 'ctrlColor', param?.ctrlColor ?? 0)
  }

  protected override reply(): void {
    broadcast(BattleChatChannel.Entire, anyOf(CHEERS))
  }
}

bindToBattleUi(BattleAudienceTVRecommendNoticeItem, BATTLE_UI, 'AudienceTVRecommendNoticeItem')
