import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { GiftRecord } from '#battle/hud/talk/gifts/GiftRecord'
import { FixType } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { showPicture } from '#widgets/pictures/showPicture'

const FROM_PLAYER = 1

/** Who has sent what to whom. The fields are plain text, so that tags in a name aren't interpreted. */
export class BattleGiftRecordItem extends FuiComponent {
  setData(gift: GiftRecord): void {
    const battle = CombatApi.battleProxy
    this.getChild('tfSender').text = gift.audienceType === FROM_PLAYER ? battle.getRoleIndexName(gift.sendUserID) : `[观众]${gift.sendName}`
    this.getChild('tfReceiver').text = battle.getRoleIndexName(gift.receiveUserID)
    this.getChild('tfNum').text = `x${gift.giftNum}`
    showPicture(this.getChild('iconBox'), 'giftIcon', `smallIcon${gift.giftId}`).setFixed(FixType.SHOW_ALL)
    // Rows are reused for other gifts whenever the column changes.
    this.getTransition('t0').stop()
    this.getTransition(gift.uiIsNew ? 't0' : 'reset').play()
    gift.uiIsNew = false
  }
}

bindToBattleUi(BattleGiftRecordItem, BATTLE_UI, 'GiftRecordItem')
