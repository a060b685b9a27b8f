/*
 * Shows a gift's effect and plays its sound if the local player receives it. addFx clears the
 * previous effect before it loads the next, and the timer for the removal starts only in the
 * loader's callback, so loading doesn't use up the five seconds.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { GiftRecord } from '#battle/hud/talk/gifts/GiftRecord'
import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import type { TimerId } from '#platform/engine/time'
import { SoundMgr } from '#services/sound/SoundMgr'
import { GiftConfig } from '#tables/readers/GiftConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

const SHOWN_MS = 5000

/** The effect of a gift for the local player. A new one takes the place of the last. */
export class BattleGiftFxUI extends BaseBattleUI {
  private loader: ImageLoaderCom | null = null
  private timeoutId: TimerId = 0

  addFx({ receiveUserID, giftId }: GiftRecord): void {
    const gift = GiftConfig.inst.getDataByGiftId(giftId)
    if (!isMe(receiveUserID) || !gift?.fxRes) return
    // Also cancels the last gift's timer. Otherwise a gift shown 4 seconds after another would be
    // cleared after 1 second.
    this.reset()
    this.loader ??= ImageLoaderCom.createLite(this)
    const onShown = () => {
      this.timeoutId = CombatApi.scope.once(() => this.reset(), SHOWN_MS)
      if (!gift.musicID) return
      // Gift sounds don't overlap, but a gift without music lets an earlier sound play on.
      SoundMgr.instance.stopMulEffect(GiftConfig.inst.musicIdList)
      SoundMgr.instance.playEffect(gift.musicID)
    }
    this.loader.loadFuiObj(BundleDefine.GIFT_FX, UIDefine.PKG_GIFT_FX, gift.fxRes, null, onShown, null, 'fui')
  }

  reset(): void {
    this.loader?.clear()
    CombatApi.scope.cancel(this.timeoutId)
  }
}

bindToBattleChild(BattleGiftFxUI, 'UISkin', 'giftFxUI')
