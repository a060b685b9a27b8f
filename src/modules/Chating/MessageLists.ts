import { ChatingType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import type { ChatMessage, GiftChatEntry, IFriendWinningStreak } from '#models/vo/chat'
import { ALL_CHANNELS, CHANNELS } from '#modules/Chating/channels'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { SteadyList } from '#widgets/features/social/SteadyList'
import { selectPage } from '#widgets/selectPage'

export type ChatEntry = ChatMessage | GiftChatEntry | IFriendWinningStreak

interface MessageList {
  view: FuiList
  steady: SteadyList
  /** The latest, which may not be drawn yet. */
  entries: readonly ChatEntry[]
  drawn: readonly ChatEntry[]
  /** Shown from its end, wherever the player was reading. */
  opensAtEnd: boolean
}

function isOwnEntry(entry: ChatEntry | undefined, shown: ChatingType): boolean {
  const { sendId, userID } = (entry ?? {}) as ChatMessage
  return shown !== ChatingType.GiftChannel && isMe(shown === ChatingType.PrivateChannel ? sendId : userID)
}

/**
 * The lists of the six channels, and the hint that counts new lines while the player reads older ones. Only the visible list is
 * drawn, and at most once a frame, however many lines arrive.
 */
export class MessageLists {
  private readonly lists: MessageList[]
  private msgHintCount = 0
  private listTouchBottom = true
  private needsHintUpdate = true
  private readonly newMsgTxt: FuiObject

  constructor(private readonly window: BaseWindow) {
    this.newMsgTxt = window.getChildRecursive('newMsgTxt')
    this.lists = ALL_CHANNELS.map((channel) => this.initMsgGList(channel))
  }

  private initMsgGList(channel: ChatingType): MessageList {
    const { list: name, row } = CHANNELS[channel]
    const view = this.window.getChildRecursive<FuiList>(name)
    const list: MessageList = { view, steady: new SteadyList(view), entries: [], drawn: [], opensAtEnd: true }
    const leftEnd = () => {
      this.listTouchBottom = false
    }
    view.defaultItem = FuiPackage.itemUrl(UIDefine.Chating, row)
    view.setVirtual()
    view.scrollItemToViewOnClick = false
    view.itemRenderer = (index, line: { initData(entry: ChatEntry, channel: ChatingType): void }) => line.initData(list.drawn[index], channel)
    view.on(FuiEvents.REACHED_START, leftEnd)
    view.on(FuiEvents.REACHED_MIDDLE, leftEnd)
    view.on(FuiEvents.REACHED_END, () => this.setNewMsgHint())
    return list
  }

  private get shown(): ChatingType {
    return MVCMgr.chatingProxy.tabType as ChatingType
  }

  get readsNewest(): boolean {
    return this.listTouchBottom && this.shown in this.lists
  }

  isEmpty(channel: ChatingType): boolean {
    return this.lists[channel].entries.length === 0
  }

  updateList(channel: ChatingType, entries: readonly ChatEntry[], isNew = false): void {
    const list = this.lists[channel]
    const newest = entries.at(-1)
    // Also called without a new line, when a status has changed or a manager has hidden one.
    const hasNewLine = isNew && newest !== list.entries.at(-1)
    if (hasNewLine && isOwnEntry(newest, this.shown)) this.setNewMsgHint()
    else if (hasNewLine && !this.listTouchBottom) this.setNewMsgHint(this.msgHintCount + 1)
    list.entries = [...entries]
    list.opensAtEnd = !isNew
  }

  /** Called every frame. */
  draw(): void {
    this.drawList()
    if (this.needsHintUpdate) this.drawHint()
  }

  private drawList(): void {
    const list = this.lists[this.shown]
    if (!list || list.drawn === list.entries || list.steady.isHeld) return
    const { view, entries } = list
    // Asked only now: the finger for which the lines have waited may have scrolled.
    const followsEnd = list.opensAtEnd || this.listTouchBottom
    const first = view.firstInView
    const stillFirst = entries.indexOf(list.drawn[first])
    list.drawn = entries
    view.numItems = entries.length
    if (followsEnd) this.showNewest()
    else if (stillFirst !== first) view.scrollToView(Math.max(0, stillFirst), false, true)
  }

  showNewest(): void {
    const { view } = this.lists[this.shown]
    view.scrollToView(view.numItems - 1)
    this.setNewMsgHint()
  }

  setNewMsgHint(count = 0): void {
    this.needsHintUpdate ||= count !== this.msgHintCount
    this.msgHintCount = count
    if (count > 0) return
    this.listTouchBottom = true
    MVCMgr.chatingProxy.isChatingMsg = true
  }

  private drawHint(): void {
    this.needsHintUpdate = false
    this.newMsgTxt.text = this.msgHintCount
    selectPage(this.window, 'hint', this.msgHintCount > 0)
  }
}
