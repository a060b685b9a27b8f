/*
 * Shows a coffer announcement with a title that is either given in param or put together from the
 * sender's seat, element and state.
 */
import type { BattleBarrageInfo } from '#battle/comps/BattleBarrageInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { NoticeItemBase } from '#battle/hud/talk/barrage/NoticeItemBase'
import type { Sender } from '#battle/hud/talk/barrage/senders'
import { elementName, isElementDeduced, seatTitle, senderOf, stateOf } from '#battle/hud/talk/barrage/senders'

/** Announces that a teammate is opening a coffer. */
export class BattleNoticeOpenCoffer extends NoticeItemBase {
  protected fill({ userID, desc, param }: BattleBarrageInfo): void {
    // A given title wins even if it is empty, because ?? passes over only null and undefined.
    this.showTitle(param?.titleTxt ?? titleOf(senderOf(userID)))
    this.getChild('txtDesc').text = desc
    this.findPhrase()
  }
}

function titleOf(sender: Sender | undefined): string {
  if (!sender) return ''
  // There is no separate mark for an exposed element here, so exposed and deduced elements both go
  // into the title.
  const element = sender.hero.isElementExposed || isElementDeduced(sender) ? elementName(sender) : ''
  return `${seatTitle(sender)}${element}${stateOf(sender)}:`
}

bindToBattleUi(BattleNoticeOpenCoffer, BATTLE_UI, 'BattleNoticeOpenCoffer')
