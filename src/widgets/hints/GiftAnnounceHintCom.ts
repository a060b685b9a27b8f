/*
 * Names the sender, the receiver and the gift for a configured time, while the lobby below can
 * still be used. A new gift replaces the text, picture and timer of the current one. The turn in
 * the popup queue is held from `initData` until the hint closes or is disposed.
 */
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

/** Announces a gift with a red packet, from which every player can take a share. */
export class GiftAnnounceHintCom extends MyFuiComponent {
  private com!: FuiComponent
  private comGiftImg!: FuiComponent
  private txtFrom!: FuiObject
  private txtTo!: FuiObject
  private txtGiftCount!: FuiObject

  private readonly turns = new QueueTurns()
  private gift!: AnnouncedGift

  initData(gift: AnnouncedGift, cookie?: number): void {
    const { sendData, receiveData } = gift
    // Drops the timer of the gift before, which would otherwise close this one too early.
    this.unScheduleAll()
    this.turns.hold(cookie)
    this.gift = gift
    this.touchable = true
    this.fillScreen()
    // It only informs, so the lobby below stays in use.
    this.opaque = false
    this.txtFrom.text = sendData.userName
    this.txtTo.text = receiveData.userName
    this.txtGiftCount.text = `x${sendData.num}`
    showPicture(this.comGiftImg, 'giftIcon', `smallIcon${sendData.giftID}`)
    playIn(this.com)
    // The table gives seconds and the timer takes milliseconds, so 5 becomes 5000. Without a row
    // the time is 0, and the hint starts to leave as soon as it has been seen.
    const seconds = CommConfig.inst.getTypeData('giftAnnounceTimeout')?.dataValue ?? 0
    this.scheduleWhenSeen(() => playOut(this.com, () => this.close()), seconds * 1000)
  }

  @Click('btnQuang')
  protected onGrab(): void {
    // Passes the whole gift on to the sender's page. The hint itself stays until its timer ends.
    ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: this.gift.sendData.userID, gift: this.gift, from: UIDefine.Chating })
  }

  private close(): void {
    this.removeFromParent()
    this.turns.end()
  }

  /** Also releases the popup queue if the hint is disposed together with the lobby. */
  override dispose(): void {
    super.dispose()
    // After a normal `close` this is the second call of `end`, so `end` has to tolerate being
    // repeated.
    this.turns.end()
  }
}
