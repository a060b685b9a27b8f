import type { BattleBarrageInfo } from '#battle/comps/BattleBarrageInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { NoticeItemBase } from '#battle/hud/talk/barrage/NoticeItemBase'
import { Tagged } from '#platform/ui/text/Tagged'

/** A message of the server. Players can't answer it or hold it on the screen. One that names a player may be about him, or written by him with a changed client. */
export class BattleNoticeServerImgFontItem extends NoticeItemBase {
  protected fill({ userID, desc }: BattleBarrageInfo): void {
    this.getChild('txtDesc').text = userID ? Tagged.inColours(desc) : Tagged.of(desc)
  }

  protected override isPaused(): boolean {
    return false
  }
}

bindToBattleUi(BattleNoticeServerImgFontItem, BATTLE_UI, 'BattleNoticeServerImgFontItem')
