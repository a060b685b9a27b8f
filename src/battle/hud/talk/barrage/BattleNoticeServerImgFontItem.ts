import type { BattleBarrageInfo } from '#battle/comps/BattleBarrageInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { NoticeItemBase } from '#battle/hud/talk/barrage/NoticeItemBase'

/** The server's own words. Nobody answers them, and nothing stops them. */
export class BattleNoticeServerImgFontItem extends NoticeItemBase {
  protected fill({ desc }: BattleBarrageInfo): void {
    this.getChild('txtDesc').text = desc
  }

  protected override isHeld(): boolean {
    return false
  }
}

bindToBattleUi(BattleNoticeServerImgFontItem, BATTLE_UI, 'BattleNoticeServerImgFontItem')
