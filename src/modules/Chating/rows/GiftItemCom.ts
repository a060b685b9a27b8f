/*
 * Draws a gift between two players, with a button to grab its packet. initData fills the whole
 * row, while updateData renews just the stored packet, the button and the age, so it can be
 * repeated without redrawing the players. The tap handlers read the stored packet and open the
 * card of the sender or the receiver.
 */
import { DateUtil } from '#common/DateUtil'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { GiftChatEntry, Speaker } from '#models/vo/chat'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { showGiftIcon } from '#widgets/features/social/giftIcon'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { openCard, showSex } from '#widgets/features/social/players'
import { selectPage } from '#widgets/selectPage'

/** A gift with a red packet, which is grabbed on its sender's card. */
export class GiftItemCom extends PlayerRow {
  declare giftData: GiftChatEntry

  private iconCom!: FuiComponent
  private numTxt!: FuiTextField
  private grabBtn!: FuiButton
  private timeTxt!: FuiTextField

  initData(packet: GiftChatEntry): void {
    const { sendData, receiveData } = packet
    this.updateData(packet)
    this.showParty('send', sendData)
    this.showParty('receive', receiveData)
    // The player's own gifts get the other page.
    selectPage(this, 'state', isMe(sendData.userID))
    this.numTxt.text = `x${sendData.num}`
    showGiftIcon(this.iconCom, sendData.giftID)
  }

  updateData(packet: GiftChatEntry): void {
    this.giftData = packet
    this.grabBtn.visible = packet.canGrap
    // The age in whole seconds is the negated time left: -90.4 seconds left gives 90. A time 30
    // seconds ahead would give -30 and is shown as 0, which covers clocks that differ a little.
    this.timeTxt.text = DateUtil.beforeTime(Math.max(0, Math.floor(-DateUtil.secondsLeft(packet.createTime ?? 0))))
  }

  /**
   * The side is the prefix of the children's names: "send" finds sendIcon, sendNameTxt and
   * sendGender. Renaming one of them in the UI breaks the lookup here.
   */
  private showParty(side: 'send' | 'receive', player: Speaker): void {
    this.showHead(this.getChild(`${side}Icon`), player)
    this.getChild(`${side}NameTxt`).text = shortNameOf(player)
    showSex(this.getChild(`${side}Gender`), player.sex, 'gender')
  }

  @Click('grabBtn')
  onGrab(): void {
    // A card that is already open is closed first, so that the next line opens it with this
    // packet.
    ModuleMgr.closeModule(UIDefine.PersonalInfo)
    ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: this.giftData.sendData.userID, gift: this.giftData, from: UIDefine.Chating })
  }

  @Click('sendIcon')
  onSender(): void {
    openCard({ userID: this.giftData.sendData.userID, from: UIDefine.Chating })
  }

  @Click('receiveIcon')
  onReceiver(): void {
    openCard({ userID: this.giftData.receiveData.userID, from: UIDefine.Chating })
  }
}
