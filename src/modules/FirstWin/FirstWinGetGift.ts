/*
 * Shows the received gift with its sender's message and offers two ways to answer him. onStartUp
 * fills the window and keeps the sender's ID, which onFollow and onChat read later. Following also
 * sends him a random line from the chat table and then closes the window, while chatting opens a
 * private conversation without closing it here.
 */
import { ChatingType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { DayFirstWin } from '#models/vo/userRecords'
import { GiftItem } from '#modules/FirstWin/child/GiftItem'
import { isAccepted } from '#net/reply'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { leaveMessageChatConfig } from '#tables/readers/leaveMessageChatConfig'
import { selectPage } from '#widgets/selectPage'

type Gift = NonNullable<DayFirstWin['giftInfo']>

/** The opened gift, and the ways to thank its sender. */
export class FirstWinGetGift extends MyModuleWindow {
  private labContent!: FuiObject
  private comGift!: GiftItem
  private senderID = ''

  protected override initComponents(): void {
    this.registerChild('comGift', GiftItem)
  }

  override async onStartUp({ userID, itemID, leaveMessage }: Gift): Promise<void> {
    const item = ItemConfig.inst.getTypeData(itemID)
    this.senderID = userID
    if (item) this.comGift.setData(item)
    selectPage(this, 'c1', MVCMgr.friendProxy.isInFollow(userID))
    const message = await SensitiveWordMgr.instance.replaceSensitiveWord(leaveMessage)
    // The text is set only once the word filter has answered, and the window may have been closed
    // by then.
    if (!this.isDisposed) this.labContent.text = message
  }

  @Click('btnFollow')
  onFollow(): void {
    const friends = FriendHandler.instance
    void this.guarded('follow', async () => {
      // A refused follow ends the action here, so the window stays open. A refused message only
      // costs the toast: the follow has been accepted by then, and the window closes all the same.
      if (!(await isAccepted(friends.addFollow(this.senderID)))) return
      if (await isAccepted(friends.chat(this.senderID, leaveMessageChatConfig.inst.getRand()))) Toasts.show('已向对方发消息答谢')
      this.dispose()
    })
  }

  @Click('btnChat')
  onChat(): void {
    ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.PrivateChannel, userID: this.senderID })
  }

  @Click('btnNoFollow')
  @Click('btnClose')
  onClose(): void {
    this.dispose()
  }
}
