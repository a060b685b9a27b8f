import { MVCMgr } from '#framework/MVCMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'

/** The player's own affairs. */
export class PlayerHandler extends BaseMyHandler {
  static readonly instance = new PlayerHandler()
  protected override prefix = 'WispwoldArea.playerHandler.'
  private _userAstring = ''

  /** Flags of the player, at the positions of `BYTE_DEFINE`. */
  get userAstring(): string {
    return this._userAstring
  }

  set userAstring(flags: string) {
    this._userAstring = flags
    MVCMgr.friendProxy?.setNewRecommend()
    MVCMgr.userProxy.updateGiftRedDot()
  }

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgByteString', ({ astring }) => {
      this.userAstring = astring
    })
  }
}
