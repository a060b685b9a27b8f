import { ChatingType } from '#common/define/Enums'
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
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { Latest } from '#widgets/features/Latest'

/** ms between two questions for the partners' states. */
const POLL = 5000

const chat = () => MVCMgr.chatingProxy

/** The private channel: the partners, and the conversation with the chosen one. */
export class PrivatePage {
  private readonly _chatList: FuiList
  private readonly _title: ChatingTitleCom
  private readonly _settings: ChatingSetCom
  private readonly _visit = new Latest()
  private readonly _reading = new Latest()
  private _chatUserDataList: readonly PrivateChatEntry[] = []
  private _timerId: TimerId | undefined

  constructor(
    window: BaseWindow,
    private readonly _lists: MessageLists,
    private readonly _changed: () => void,
  ) {
    this._chatList = window.getChildRecursive('chatList')
    this._title = window.getChildRecursive('titleCom')
    this._settings = window.getChildRecursive('chatSetCom')
    this._chatList.setVirtual()
    this._chatList.itemRenderer = (index, row: ChatingChatItemCom) => row.initData(this._chatUserDataList[index])
    this._chatList.onItemClick((row: ChatingChatItemCom) => this.switchSelected(row.userID))
    window.getChildRecursive('chatSetBtn').onClick(() => this.openSettings())
  }

  async setPrivateChannelData(): Promise<void> {
    const isCurrent = this._visit.begin()
    this.updateChatData()
    await chat().getUnreadUserInfo()
    if (!isCurrent()) return
    this._timerId = timers.every(() => this.askStatus(), POLL)
    await this.showConversation()
    if (isCurrent()) this._chatList.scrollToView(this._chatUserDataList.indexOf(this.selected!))
  }

  /** Answers that arrive later are ignored. */
  leave(): void {
    this._visit.drop()
    this._reading.drop()
    timers.clear(this._timerId)
    this._settings.visible = false
  }

  private get selected(): PrivateChatEntry | undefined {
    return chat().getUserDataByUserId(chat().selectedChatUserId)
  }

  /** Without a chosen partner the model chooses the first. */
  async showConversation(isNew = false): Promise<void> {
    const isCurrent = this._reading.begin()
    const lines = await chat().getRecordDataList()
    if (!isCurrent()) return
    this._lists.updateList(ChatingType.PrivateChannel, lines, isNew)
    this.updateChatData()
    this._changed()
  }

  private updateChatData(): void {
    this._chatUserDataList = [...chat().chatUserList]
    this._chatList.numItems = this._chatUserDataList.length
    this._title.initData(this.selected)
  }

  private switchSelected(userID: string): void {
    if (userID === chat().selectedChatUserId) return
    this._settings.visible = false
    chat().setSelectChatUserId(userID)
    void this.showConversation()
  }

  private openSettings(): void {
    const { selected } = this
    if (selected) this._settings.initData(selected)
    this._settings.visible = !!selected
  }

  private askStatus(): void {
    const shown = this._chatUserDataList.map(({ userDetails }) => [userDetails.userID, userDetails.status ?? 0])
    if (shown.length > 0) PlayerHandler.instance.getUserStatus(Object.fromEntries(shown))
  }
}
