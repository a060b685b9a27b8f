import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { GiftRecord } from '#battle/hud/talk/gifts/GiftRecord'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

const FROM_PLAYER = 1

/** Who has sent what to whom. The fields are plain text, so that tags in a name aren't interpreted. */
export class BattleGiftRecordItem extends FuiComponent {
  setData(gift: GiftRecord): void {
    const battle = CombatApi.battleProxy
    this.getChild('tfSender').text = gift.audienceType === FROM_PLAYER ? battle.getRoleIndexName(gift.sendUserID) : `[观众]${gift.sendName}`
    this.getChild('tfReceiver').text = battle.getRoleIndexName(gift.receiveUserID)
    this.getChild('tfNum').text = `x${gift.giftNum}`
    this.showIcon(gift.giftId)
    // Rows are reused for other gifts whenever the column changes.
    this.getTransition('t0').stop()
    this.getTransition(gift.uiIsNew ? 't0' : 'reset').play()
    gift.uiIsNew = false
  }

  /** The box gets as wide as the picture, because the number stands behind it. */
  private showIcon(giftId: number): void {
    const box = this.getChild<FuiComponent>('iconBox')
    ImageLoaderCom.inside(box).loadBundle('giftIcon', `smallIcon${giftId}`, ({ originalSize }) => {
      if (!this.isDisposed) box.width = originalSize.width
    })
  }
}

bindToBattleUi(BattleGiftRecordItem, BATTLE_UI, 'GiftRecordItem')
