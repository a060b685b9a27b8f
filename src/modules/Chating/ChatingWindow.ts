/*
 * Shows the chat channels as tabs of one window and keeps lists, input bar, red dots and subpages
 * in step with the chat model. `onSetTab` is the way into a channel: it leaves the subpages,
 * stores the channel in the model's `tabType` and refills the list. A notification about a new
 * entry goes through `onNewEntry`, which updates the list at once but leaves the red dots to
 * `onFrame`. Since `tabType` lives in the model, the input bar reads the same channel to find out
 * whom a line reaches.
 */
import { ChatingType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { UIInputText2 } from '#framework/ui/UIInputText2'
import type { GiftChatEntry } from '#models/vo/chat'
import type { CircleRecord } from '#models/vo/friends'
import { ChatingInputCom } from '#modules/Chating/ChatingInputCom'
import { ALL_CHANNELS, CHANNELS } from '#modules/Chating/channels'
import { ChatCircleGroupItem } from '#modules/Chating/circle/ChatCircleGroupItem'
import { ChatCircleHeadItem } from '#modules/Chating/circle/ChatCircleHeadItem'
import { ChatCircleSetCom } from '#modules/Chating/circle/ChatCircleSetCom'
import { ChatingCircleItemCom } from '#modules/Chating/circle/ChatingCircleItemCom'
import { CirclePage } from '#modules/Chating/circle/CirclePage'
import { MessageLists } from '#modules/Chating/MessageLists'
import { ChatingChatItemCom } from '#modules/Chating/private/ChatingChatItemCom'
import { ChatingMsgItemCom } from '#modules/Chating/private/ChatingMsgItemCom'
import { ChatingSetCom } from '#modules/Chating/private/ChatingSetCom'
import { ChatingTitleCom } from '#modules/Chating/private/ChatingTitleCom'
import { PrivatePage } from '#modules/Chating/private/PrivatePage'
import { ConveneMsgCom } from '#modules/Chating/rows/ConveneMsgCom'
import { GiftItemCom } from '#modules/Chating/rows/GiftItemCom'
import { WinItemCom } from '#modules/Chating/rows/WinItemCom'
import { WorldItemCom } from '#modules/Chating/rows/WorldItemCom'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { Cooldown } from '#widgets/features/Cooldown'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { RedPointButton } from '#widgets/marks/RedPointButton'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface ChatingOpenParams {
  type: ChatingType
  /** The partner, for the private channel. */
  userID?: string | number
  /** Screens that share a card add fields of their own. */
  [more: string]: unknown
}

/**
 * Classes by the name of the interface item they drive; `initComponents` registers them. Both
 * sides of a convene message use the same class, and an entry in short form has an item named like
 * its class.
 */
const ITEMS = {
  InputCom: ChatingInputCom,
  InputTxt: UIInputText2,
  WorldItemCom,
  GiftItemCom,
  WinItemCom,
  ChatItemCom: ChatingChatItemCom,
  ChatMsgItemCom: ChatingMsgItemCom,
  ChatTitleCom: ChatingTitleCom,
  ChatsetCom: ChatingSetCom,
  MsgConveneLeft: ConveneMsgCom,
  MsgConveneRight: ConveneMsgCom,
  CircleItemCom: ChatingCircleItemCom,
  CircleGroupItem: ChatCircleGroupItem,
  CircleHeadItem: ChatCircleHeadItem,
  CircleSetCom: ChatCircleSetCom,
  BtnInviteCircle: RedPointButton,
}

const { WorldChannel, PrivateChannel, GiftChannel, RoomChannel, WinChannel, LittleCircle } = ChatingType
const WIN_REFRESH_SECONDS = 3
/** From a tab's upper right corner to its red dot, which stands behind the name. */
const DOT_INSET = { right: 46, top: 21 }

const chat = () => MVCMgr.chatingProxy

/** All chat channels of the lobby. Their lines are kept in the chat model, also while this window is closed. */
export class ChatingWindow extends MyModuleWindow {
  override adaptScreen = true

  private inputCom!: ChatingInputCom
  private msgListGift!: FuiList

  declare private lists: MessageLists
  declare private private: PrivatePage
  declare private circles: CirclePage
  declare private dots: RedDotCom[]
  /**
   * Makes the circles count as seen in this window from the first visit, whatever the stored flag
   * says by then.
   */
  private hasSeenCircles = false
  /**
   * Set by `onNewEntry` and cleared by `updateMarks`, so many entries within one frame cost a
   * single update.
   */
  private needsMarkUpdate = false
  private readonly winRefreshes = new Cooldown(WIN_REFRESH_SECONDS, '刷新太频繁了，先缓缓哦')

  protected override initComponents(): void {
    for (const [item, cls] of Object.entries(ITEMS)) this.registerComponent(item, cls)
  }

  protected override initEvent(): void {
    this.lists = new MessageLists(this)
    // Lets both pages have the marks updated when something changes on their side.
    const changed = () => this.updateMarks()
    this.private = new PrivatePage(this, this.lists, changed)
    this.circles = new CirclePage(this, this.lists, changed)
    // `updateMarks` looks up a dot by the channel's number, so `ALL_CHANNELS` has to list the
    // channels in the order of their numbers, from 0 without gaps.
    this.dots = ALL_CHANNELS.map((channel) => {
      const tab = this.getChildRecursive<FuiButton>(CHANNELS[channel].tab)
      const dot = RedDotCom.create(tab)
      // On a tab 200 wide the dot stands at x = 200 - 46 = 154 and y = 21.
      dot.setPosition(tab.width - DOT_INSET.right, DOT_INSET.top)
      tab.onClick(() => this.onSetTab(channel))
      return dot
    })
  }

  /**
   * Called without parameters, it opens the world channel. A missing partner becomes an empty
   * string, which the input bar takes as nobody to write to.
   */
  override onStartUp({ type, userID }: ChatingOpenParams = { type: WorldChannel }): void {
    chat().tabType = type
    chat().selectedChatUserId = String(userID ?? '')
    selectPage(this, 'showRoomTab', type === RoomChannel)
    selectPageIfThere(this, 'awayC', ModuleMgr.moduleIsOpen(UIDefine.BackRoom))
    // Comes after the channel and partner are stored, because the input bar compares its draft's
    // addressee with them. For partner 42 in the private channel, a draft written for "player 42"
    // is shown, one for "world" is not.
    this.inputCom.initView()
    this.onSetTab(type)
    // Not awaited, so the tab is usable while the circles are still loading.
    void this.loadCirclesAndStreaks()
  }

  /**
   * The invitations and winning streaks are requested only once the circle list has been answered.
   */
  private async loadCirclesAndStreaks(): Promise<void> {
    await ChatHandler.instance.getSmallCircleList()
    ChatHandler.instance.getSmallCircleInviteList()
    await ChatHandler.instance.friendWinningStreak(false)
  }

  private onSetTab(channel: ChatingType): void {
    const { entries } = CHANNELS[channel]
    // The pages are left while `tabType` still names the old channel. This also happens if the
    // same tab is chosen again, which then starts afresh.
    this.leavePages()
    chat().tabType = channel
    selectPage(this, 'tab', channel)
    this.lists.setNewMsgHint()
    // A channel without `entries` gets an empty list here.
    this.lists.updateList(channel, entries ? chat()[entries] : [])
    if (channel === PrivateChannel) void this.private.setPrivateChannelData()
    if (channel === LittleCircle) this.enterCircles()
    this.updateMarks()
  }

  private enterCircles(): void {
    // Has to be asked before `hasSeenCircles` is set, or the flag would never be stored.
    if (this.areCirclesNew) PlayerHandler.instance.setFrontIndex(FrontIndexDefine.smallCircleFirstOpen, 1)
    this.hasSeenCircles = true
    void this.circles.initCircleData()
  }

  private get areCirclesNew(): boolean {
    return !this.hasSeenCircles && !GlobalDefine.getFrontFlag(FrontIndexDefine.smallCircleFirstOpen)
  }

  /** Who reads the newest lines still sees them when the lists have another height. */
  override onResize(): void {
    // Read before the base class resizes, because the new height can change the answer. If the
    // lists don't exist yet, nothing is scrolled.
    const readsNewest = this.lists?.readsNewest
    super.onResize()
    if (readsNewest) this.lists.showNewest()
  }

  /**
   * The pages may not exist yet, as they are made only in `initEvent`.
   */
  private leavePages(): void {
    this.private?.leave()
    this.circles?.leave()
  }

  override onFrame(): void {
    this.lists?.draw()
    this.inputCom?.followAddressee()
    if (this.needsMarkUpdate) this.updateMarks()
  }

  /** Updates the red dots, the private tab, and the text for an empty channel. */
  private updateMarks(): void {
    this.needsMarkUpdate = false
    const model = chat()
    const shown = model.tabType as ChatingType
    // A channel that isn't described in `CHANNELS` leaves all marks as they are.
    if (!CHANNELS[shown]) return
    for (const channel of ALL_CHANNELS) {
      const { count } = CHANNELS[channel]
      // Reset before the count is read below, so the channel on display shows no unread lines.
      if (count && channel === shown) model[count] = 0
      // A channel without a counter of its own shows the number of unread private messages.
      const unread = count ? model[count] : model.privateNewCount
      // Real unread lines go first: with 3 of them the dot shows 3, and the word for "new" appears
      // only at 0.
      if (channel === LittleCircle && unread === 0 && this.areCirclesNew) this.dots[channel].text = '新'
      else this.dots[channel].showCount(unread)
    }
    // The private channel counts as empty when there are no partners, whatever the message list
    // holds.
    const isEmpty = shown === PrivateChannel ? model.chatUserList.length === 0 : this.lists.isEmpty(shown)
    selectPage(this, 'showPrivateTab', model.chatUserList.length > 0)
    selectPage(this, 'isNone', isEmpty)
  }

  // --- notifications of the chat model

  private onNewEntry(channel: ChatingType): void {
    // Meant for channels that have `entries`: the `!` below only quiets the type checker and gives
    // no protection at run time.
    const { entries, count } = CHANNELS[channel]
    this.lists.updateList(channel, chat()[entries!], true)
    // Cleared at once: lines that are visible now must not count as unread if the window closes before the next frame.
    if (count && channel === chat().tabType) chat()[count] = 0
    this.needsMarkUpdate = true
  }

  $CHATING_WORLD_CHAT(): void {
    this.onNewEntry(WorldChannel)
  }

  $CHATING_ROOM_CHAT(): void {
    this.onNewEntry(RoomChannel)
  }

  $CHATING_GIFT_CHAT(): void {
    this.onNewEntry(GiftChannel)
  }

  $FRIEND_NEW_WIN(): void {
    this.onNewEntry(WinChannel)
  }

  $CHATING_GIFT_STATUS(packet: GiftChatEntry): void {
    // Goes through the rows that the list holds now and redraws those of the same paper; without a
    // match nothing happens.
    for (const row of this.msgListGift.children as GiftItemCom[]) if (row.giftData.paperID === packet.paperID) row.updateData(packet)
  }

  $CHATING_PRIVATE_CHAT(): void {
    // The conversation is redrawn only while it is on display, but the marks change in either
    // case.
    if (chat().tabType === PrivateChannel) void this.private.showConversation(true)
    this.updateMarks()
  }

  $CHATING_UNREADNUM_CHANGE(): void {
    this.updateMarks()
  }

  /** The button that leads back to the room has gone, and the lists get their place back. */
  $MODULE_CLOSED(id: string): void {
    if (id === UIDefine.BackRoom) selectPageIfThere(this, 'awayC', false)
  }

  /**
   * Stays in the private channel while partners are left, otherwise goes to the world channel.
   * Either way the tab is entered anew, so its contents are rebuilt.
   */
  onDelUserChat(): void {
    this.onSetTab(chat().chatUserList.length > 0 ? PrivateChannel : WorldChannel)
  }

  /**
   * Holds the method without binding it, so it has to be called on the window itself for `this` to
   * be right. The same goes for the circle notifications below.
   */
  $CHATING_DEL_USERCHAT = this.onDelUserChat

  /**
   * The circle page is updated only if it is on display; the marks have to follow in any channel.
   */
  onCirclesChanged(): void {
    if (chat().tabType === LittleCircle) this.circles.updateJoinCircleData()
    this.updateMarks()
  }

  $SMALL_CIRCLE_CHAT = this.onCirclesChanged
  $KICK_MEMBER_SMALL_CIRCLE = this.onCirclesChanged
  $JOIN_SMALL_CIRCLE_DATA = this.onCirclesChanged
  $LEAVE_SMALL_CIRCLE_DATA = this.onCirclesChanged
  $UPDATE_CIRCLE_STATE = this.onCirclesChanged

  $RECIVE_CIRCLE_INVITE_LIST(): void {
    this.circles.showInvitations()
  }

  $UPDATE_SMALL_CIRCLE({ circleID }: CircleRecord): void {
    this.circles.checkMembers(circleID)
  }

  // --- buttons

  @Click('newMsgCom')
  onMewMsgBtn(): void {
    this.lists.showNewest()
  }

  @Click('btnWinRefresh')
  async onWinRefresh(): Promise<void> {
    // During the cooldown the click ends here and sends no request.
    if (!this.winRefreshes.accepts()) return
    // A result of 0 gets the notice that no friend has a streak to update; any other result counts
    // as refreshed.
    if ((await ChatHandler.instance.friendWinningStreak(false)) === 0) Toasts.show('当前没有好友连胜可更新')
    else showAlert('已刷新，快给好友比心加油吧')
  }

  /**
   * The back button and a touch on the layer behind the window do the same.
   */
  @Click('backBtn')
  override onTouchModalLayer(): void {
    ModuleMgr.closeModule(UIDefine.Chating)
  }

  /** Called however the window closes: from now on lines count as unread. */
  override removeObserver(): void {
    super.removeObserver()
    // The pages are left before the model learns that the chat has closed.
    this.leavePages()
    chat().chatingClose()
  }
}
