import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { GiftChatEntry } from '#models/vo/chat'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CommConfig } from '#tables/readers/CommConfig'
import { playIn, playOut, QueueTurns } from '#widgets/hints/hintParts'
import { showPicture } from '#widgets/pictures/showPicture'

export interface AnnouncedGift extends Pick<GiftChatEntry, 'paperID' | 'canGrap'> {
  sendData: { userID: string; userName: string; giftID?: number; num?: number }
  receiveData: { userName: string }
}

/** Announces that a player has sent a gift with a red packet, from which everybody may grab. */
export class GiftAnnounceHintCom extends MyFuiComponent {
  private com!: FuiComponent
  private comGiftImg!: FuiComponent
  private txtFrom!: FuiObject
  private txtTo!: FuiObject
  private txtGiftCount!: FuiObject

  private readonly _turns = new QueueTurns()
  private _gift!: AnnouncedGift

  initData(gift: AnnouncedGift, cookie?: number): void {
    const { sendData, receiveData } = gift
    this.unScheduleAll()
    this._turns.hold(cookie)
    this._gift = gift
    this.touchable = true
    this.fillScreen()
    this.txtFrom.text = sendData.userName
    this.txtTo.text = receiveData.userName
    this.txtGiftCount.text = `x${sendData.num}`
    showPicture(this.comGiftImg, 'giftIcon', `smallIcon${sendData.giftID}`)
    playIn(this.com)
    const seconds = CommConfig.inst.getTypeData('giftAnnounceTimeout')?.dataValue ?? 0
    this.scheduleOnce(() => playOut(this.com, () => this._close()), seconds * 1000)
  }

  @Click('btnQuang')
  protected onGrab(): void {
    ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: this._gift.sendData.userID, gift: this._gift, from: UIDefine.Chating })
  }

  private _close(): void {
    this.removeFromParent()
    this._turns.end()
  }

  /** The popup queue goes on even when the hint is disposed together with the lobby. */
  override dispose(): void {
    super.dispose()
    this._turns.end()
  }
}
