/*
 * Runs the private channel: a list of partners, the lines of the chosen one, and a poll of their
 * status. The chosen partner lives in the chat model as selectedChatUserId, and the page looks the
 * entry up when needed. Opening the page and choosing a partner both draw what is known at once
 * and then load the lines through showConversation. Since the player may leave or choose again
 * during a wait, each loading step checks that it is still current before it draws.
 */
import { ChatingType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import type { PrivateChatEntry } from '#models/vo/chat'
import type { MessageLists } from '#modules/Chating/MessageLists'
import type { ChatingChatItemCom } from '#modules/Chating/private/ChatingChatItemCom'
import type { ChatingSetCom } from '#modules/Chating/private/ChatingSetCom'
import type { ChatingTitleCom } from '#modules/Chating/private/ChatingTitleCom'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { SteadyList } from '#widgets/features/social/SteadyList'

/** Pause between two requests for the partners' status. */
const STATUS_POLL_MS = 5000

const chat = () => MVCMgr.chatingProxy

/** The private channel: the partners, and the conversation with the chosen one. */
export class PrivatePage {
  private readonly chatList: FuiList
  private readonly steadyList: SteadyList
  private readonly title: ChatingTitleCom
  private readonly settings: ChatingSetCom
  /**
   * Separate from conversationRequest, so that a change of partner drops the older lines without
   * ending the opening of the page.
   */
  private readonly pageRequest = new LatestRequest()
  private readonly conversationRequest = new LatestRequest()
  /**
   * A copy of the model's list, which the row indices refer to.
   */
  private chatUserDataList: readonly PrivateChatEntry[] = []
  private timerId: TimerId | undefined

  constructor(
    window: BaseWindow,
    private readonly lists: MessageLists,
    private readonly changed: () => void,
  ) {
    this.chatList = window.getChildRecursive('chatList')
    this.title = window.getChildRecursive('titleCom')
    this.settings = window.getChildRecursive('chatSetCom')
    this.chatList.defaultItem = FuiPackage.itemUrl(UIDefine.Chating, 'ChatItemCom')
    this.chatList.setVirtual()
    this.steadyList = new SteadyList(this.chatList)
    this.chatList.itemRenderer = (index, row: ChatingChatItemCom) => row.initData(this.chatUserDataList[index])
    this.chatList.onItemClick((row: ChatingChatItemCom) => this.switchSelected(row.userID))
    window.getChildRecursive('chatSetBtn').onClick(() => this.openSettings())
  }

  async setPrivateChannelData(): Promise<void> {
    const isCurrent = this.pageRequest.begin()
    this.updateChatData()
    // Taken before the wait, because the model's list may grow during it. A set finds entries by
    // object, so an entry that comes in meanwhile does not count as known.
    const known = new Set(chat().chatUserList)
    await chat().getUnreadUserInfo()
    // Without this check a page that was left during the wait would still start its timer, after
    // leave had cleared the old one.
    if (!isCurrent()) return
    this.timerId = timers.every(() => this.requestStatus(), STATUS_POLL_MS)
    await this.showConversation()
    if (!isCurrent()) return
    this.chatList.scrollToView(this.chatUserDataList.indexOf(this.selected!))
    // A partner who was in the list before is refreshed, since the data may be old. One who has
    // just come in is left as he arrived.
    if (known.has(this.selected!)) void chat().refreshPartner()
  }

  /** Answers that arrive later are ignored. */
  leave(): void {
    this.pageRequest.cancel()
    this.conversationRequest.cancel()
    timers.clear(this.timerId)
    this.settings.visible = false
  }

  private get selected(): PrivateChatEntry | undefined {
    return chat().getUserDataByUserId(chat().selectedChatUserId)
  }

  /** Without a chosen partner the model chooses the first. */
  async showConversation(isNew = false): Promise<void> {
    const isCurrent = this.conversationRequest.begin()
    const lines = await chat().getRecordDataList()
    // If A and then B are tapped quickly, the lines of A may arrive last. They are dropped here,
    // so they cannot appear under the name of B.
    if (!isCurrent()) return
    this.lists.updateList(ChatingType.PrivateChannel, lines, isNew)
    // Drawn after the wait, because the model may have chosen the partner during it, and the title
    // and the highlighted row must match.
    this.updateChatData()
    this.changed()
  }

  private updateChatData(): void {
    this.steadyList.fill(() => {
      // Copied, so the indices of the virtual list stay valid between two fills even if the
      // model's list changes. Rows are also drawn later, while scrolling.
      this.chatUserDataList = [...chat().chatUserList]
      this.chatList.numItems = this.chatUserDataList.length
    })
    this.title.initData(this.selected)
    // An open menu is given the partner who is selected now, and is closed if there is none.
    if (this.settings.visible) this.openSettings()
  }

  private switchSelected(userID: string): void {
    if (userID === chat().selectedChatUserId) return
    this.lists.setNewMsgHint()
    chat().setSelectChatUserId(userID)
    // At once, because what the player writes now goes to the new partner. His earlier lines may take a moment.
    this.updateChatData()
    void this.showConversation()
    void chat().refreshPartner()
  }

  private openSettings(): void {
    const { selected } = this
    if (selected) this.settings.initData(selected)
    this.settings.visible = !!selected
  }

  private requestStatus(): void {
    // Builds pairs of ID and shown status, which become one object: a partner 9001 without a
    // status gives { 9001: 0 }. With no partners nothing is sent.
    const shown = this.chatUserDataList.map(({ userDetails }) => [userDetails.userID, userDetails.status ?? 0])
    if (shown.length > 0) PlayerHandler.instance.getUserStatus(Object.fromEntries(shown))
  }
}
