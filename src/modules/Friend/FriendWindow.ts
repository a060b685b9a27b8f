import { Config } from '#common/Config'
import { FRIENDINDEX, FriendPage, InvitePageType, LogId, LogType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { FriendInfo } from '#models/vo/friends'
import { FindPage } from '#modules/Friend/FindPage'
import { orderBlocked, orderFollows, orderMarked } from '#modules/Friend/friendLists'
import { PlayerList } from '#modules/Friend/PlayerList'
import { BlackItem } from '#modules/Friend/rows/BlackItem'
import { FindItem } from '#modules/Friend/rows/FindItem'
import { FriendItem } from '#modules/Friend/rows/FriendItem'
import type { RowOwner } from '#modules/Friend/rows/FriendItemBase'
import { RecommendItem } from '#modules/Friend/rows/RecommendItem'
import { ZanItem } from '#modules/Friend/rows/ZanItem'
import { CMD } from '#net/CMD'
import { isAccepted, LOST, LOST_TEXT } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { GiftHandler } from '#session/handlers/GiftHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { Liker } from '#session/handlers/playerReplies'
import { flash, hideUntilPlayed } from '#widgets/effects'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { NOT_DONE } from '#widgets/features/social/players'
import { bindPrivacySwitch } from '#widgets/features/social/privacy'
import { selectPage } from '#widgets/selectPage'

const ROWS = { FriendItem, BlackItem, RecommItem: RecommendItem, FindItem, ZanItem }
const PAGE_NAMES = ['关注', '粉丝', '找朋友', '黑名单', '点赞', '分页名称未配置！']

const SWITCHES = {
  btnStrangerInvite: FRIENDINDEX.FORBIDINVITE,
  btnCanFollow: FRIENDINDEX.FORBIDFOLLOWED,
  btnStrangerMsg: FRIENDINDEX.FORBITMSG,
  btnRecomEnable: FRIENDINDEX.FORBIDRECOMMEND,
  btnPublicInfo: FRIENDINDEX.FORBIDDETAIL,
}

/** `type` of `resetNewLabel`. */
const NEW_LABELS: Partial<Record<FriendPage, number>> = { [FriendPage.fans]: 1, [FriendPage.follows]: 2, [FriendPage.likes]: 3 }
/** `flag` of `delNewSign`. */
const SIGN_OF_RECOMMENDATIONS = 2
/** The window of famous players is offered only if there are at least this many. */
const MIN_FAMOUS_PLAYERS = 10
const MAX_SHOWN_COUNT = 99
/** Followed players begin and end matches while their list is open. */
const FOLLOWS_REFRESH_MS = 15_000

/** The player's address book: follows, fans, people to find, the black list and likes. */
export class FriendWindow extends MyModuleWindow implements RowOwner {
  override adaptScreen = true
  override fullScreen = true
  override showModal = false

  @Controller('c1') private c1!: FuiController
  private lstFollow!: FuiList
  private lstFans!: FuiList
  private lstBlack!: FuiList
  private lstZan!: FuiList
  private grpFollowEmpty!: FuiObject
  private grpFansEmpty!: FuiObject
  private grpBlackEmpty!: FuiObject
  private grpZanEmpty!: FuiObject
  private labZanNum!: FuiTextField
  private btnFollow!: FuiButton
  private btnFans!: FuiButton
  private btnRecommend!: FuiButton
  private btnBlack!: FuiButton
  private btnRecomm!: FuiButton
  private btnRecomEnable!: FuiButton
  private comLoading!: FuiObject
  private comSecret!: FuiComponent
  private comRecomTip!: FuiComponent

  declare private followList: PlayerList
  declare private fansList: PlayerList
  declare private blackList: PlayerList
  declare private zanList: PlayerList<Liker>
  declare private findPage: FindPage
  declare private showSwitches: (() => void)[]

  private fansPage = 0
  private hasAllFans = false
  /** Fans on one page of the server. */
  private fansPageSize = 1
  /** The numbers when the window was opened, because the server resets them as soon as their page is shown. */
  private newFansNum = 0
  private newFollowNum = 0
  private runningLoads = 0
  /** Replaced when the list is cleared, so that an answer to an earlier request isn't added to the new list. */
  private fansRequest = new RequestGuard()

  protected override initComponents(): void {
    for (const [item, cls] of Object.entries(ROWS)) this.registerComponent(item, cls)
  }

  protected override initEvent(): void {
    this.followList = new PlayerList(this.lstFollow, this.grpFollowEmpty, { wnd: this, type: FriendPage.follows })
    this.fansList = new PlayerList(this.lstFans, this.grpFansEmpty, { wnd: this, type: FriendPage.fans })
    this.blackList = new PlayerList(this.lstBlack, this.grpBlackEmpty, { wnd: this })
    this.zanList = new PlayerList(this.lstZan, this.grpZanEmpty, { wnd: this })
    this.findPage = new FindPage(this)
    hideUntilPlayed(this.comRecomTip)
    this.showSwitches = Object.entries(SWITCHES).map(([name, flag]) => bindPrivacySwitch(this.getChildRecursive(name), flag, 'allows'))
    this.c1.onChanged(this.onPageChange, this)
    this.comSecret.getChildAt(0)?.onClick(this.onSecret, this)
    this.lstFans.on(FuiEvents.PULL_UP_RELEASE, this.loadFans, this)
    this.schedule(() => this.refreshFollows(), FOLLOWS_REFRESH_MS)
  }

  override onStartUp(page: FriendPage = FriendPage.follows): void {
    const { newFansNum, newFollowNum } = GlobalValue.userInfo
    for (const list of [this.followList, this.blackList, this.zanList]) list.clear()
    this.clearFans()
    this.findPage.reset()
    this.newFansNum = newFansNum
    this.newFollowNum = newFollowNum
    this.btnRecomm.visible = false
    this.comSecret.visible = false
    selectPage(this, 'isIOS', Config.iosGameReview)
    this.c1.selectedIndex = FriendPage.none
    this.$USER_DATA_friendIndex()
    this.$FRIEND_NEW_RECOMMEND()
    this.$USER_DATA_fansNum()
    this.$USER_DATA_likeNum()
    this.c1.selectedIndex = page
    if (page !== FriendPage.follows) void this.loadFollow()
    if (page !== FriendPage.black) void this.loadBlack()
  }

  private onPageChange(): void {
    const page: FriendPage = this.c1.selectedIndex
    CMD.instance.operlog(LogId.Log_3203, LogType.OutBattle, [PAGE_NAMES[page]])
    if (page === FriendPage.follows && this.followList.isEmpty) void this.loadFollow()
    this.refreshFollows()
    if (page === FriendPage.fans && this.fansList.isEmpty) void this.loadFans()
    if (page === FriendPage.black && this.blackList.isEmpty) void this.loadBlack()
    if (page === FriendPage.likes) void this.loadZan()
    if (page === FriendPage.find) {
      if (this.findPage.recommendList.isEmpty) void this.loadRecommend()
      void FriendHandler.instance.delNewSign(SIGN_OF_RECOMMENDATIONS)
    }
    if (page !== FriendPage.fans) this.clearNewFanMarks()
    if (NEW_LABELS[page]) PlayerHandler.instance.resetNewLabel(null, NEW_LABELS[page])
  }

  /** Shows the loading mark during the request. undefined: the window was closed or opened again meanwhile. */
  private async whileLoading<R>(request: Promise<R>): Promise<R | undefined> {
    const isSameOpening = this.rememberOpening()
    this.runningLoads++
    this.comLoading.visible = true
    const answer = await request
    if (this.isDisposed) return undefined
    this.comLoading.visible = --this.runningLoads > 0
    return isSameOpening() ? answer : undefined
  }

  /** For lists of which the request handler gives only the code. */
  private async load(request: Promise<number>): Promise<void> {
    const code = await this.whileLoading(request)
    if (code) Toasts.show(code === LOST ? LOST_TEXT : NOT_DONE)
  }

  /** Shows a count at its tab. */
  private showCount(tab: FuiButton, label: string, count: number, text = String(count)): void {
    this.getChildRecursive(label).text = count > 0 ? text : ''
    selectPage(tab, `${label}Ctrl`, count > 0)
  }

  // --- follows

  private loadFollow(): Promise<void> {
    return this.load(FriendHandler.instance.getFollow())
  }

  /** Only what is on the screen, and without the loading mark. */
  private refreshFollows(): void {
    if (this.c1.selectedIndex === FriendPage.follows && !this.followList.isEmpty) void FriendHandler.instance.getFollow()
  }

  onFollowUpdate(): void {
    this.newFollowNum = Math.max(this.newFollowNum, GlobalValue.userInfo.newFollowNum)
    this.followList.show(orderFollows(MVCMgr.friendProxy.getFollowDic().values(), this.newFollowNum))
    this.updateFollowNum()
  }

  $FRIEND_FOLLOW_UPDATE = this.onFollowUpdate
  $FRIEND_FOLLOW_ADD = this.onFollowUpdate

  onFollowDel(userID: string): void {
    this.followList.remove(userID)
    this.updateFollowNum()
  }

  $FRIEND_FOLLOW_DEL = this.onFollowDel

  /** Also updates the follow buttons of the other lists. */
  private updateFollowNum(): void {
    this.showCount(this.btnFollow, 'labFollowNum', this.followList.records.length)
    selectPage(this.btnFollow, 'new', !this.followList.isEmpty)
    for (const { view } of [this.fansList, this.zanList, this.findPage.recommendList]) view.refresh()
    if (!this.followList.isEmpty) this.btnRecomm.visible = false
    // Their window also asks for the follows. If the famous players were fetched anew below it, it would begin with the same ones again.
    else if (!ModuleMgr.moduleIsOpen(UIDefine.Recommend)) void this.offerFamousPlayers()
  }

  private async offerFamousPlayers(): Promise<void> {
    const isOffered = await canShowFamousPlayers()
    if (!this.isDisposed) this.btnRecomm.visible = isOffered && this.followList.isEmpty
  }

  @Click('btnRecomm')
  async onFamousPlayers(): Promise<void> {
    if (!(await canShowFamousPlayers())) Toasts.show('当前没有关注的人，请稍后尝试')
    else if (this.isShowing) ModuleMgr.openModule(UIDefine.Recommend)
  }

  async delFollow(userID: string): Promise<void> {
    if (await isAccepted(FriendHandler.instance.delFollow(userID), NOT_DONE)) Toasts.show('已成功取消关注')
  }

  // --- fans

  private async loadFans(): Promise<void> {
    if (this.hasAllFans && !this.fansList.isEmpty) return
    const page = this.fansList.isEmpty ? 1 : this.fansPage + 1
    const request = this.fansRequest
    const reply = await request.run(() => this.whileLoading(FriendHandler.instance.getFansByPage(page)))
    if (!reply || request !== this.fansRequest || !isAccepted(reply)) return
    const shown = this.fansList.records
    const count = reply.list?.length ?? 0
    if (page === 1) this.fansPageSize = Math.max(1, count)
    // Only the first page tells how long a whole one is.
    this.hasAllFans = count < this.fansPageSize
    const newFans = (reply.list ?? []).filter(({ userID }) => !shown.some((fan) => fan.userID === userID))
    this.fansList.show([...shown, ...orderMarked(newFans, this.newFansNum - shown.length)])
    this.fansPage = page
  }

  /** Clears the list. When its page is next shown, it is loaded again without marks. */
  private clearNewFanMarks(): void {
    if (this.fansList.isEmpty || this.newFansNum === 0) return
    this.clearFans()
    this.newFansNum = 0
  }

  private clearFans(): void {
    this.fansList.clear()
    this.fansPage = 0
    this.hasAllFans = false
    this.fansRequest = new RequestGuard()
  }

  $USER_DATA_fansNum(): void {
    const { fansNum } = GlobalValue.userInfo
    this.showCount(this.btnFans, 'labFansNum', fansNum, fansNum > MAX_SHOWN_COUNT ? '99+' : undefined)
  }

  async delFans(userID: string): Promise<void> {
    const { userInfo } = GlobalValue
    const before = userInfo.fansNum
    if (!(await isAccepted(FriendHandler.instance.delFans(userID), NOT_DONE))) return
    Toasts.show('已成功移除粉丝')
    // The server may have sent the new number already.
    userInfo.fansNum = Math.max(0, Math.min(userInfo.fansNum, before - 1))
    if (this.isDisposed) return
    this.dropFan(userID)
    this.$USER_DATA_fansNum()
  }

  private dropFan(userID: string): void {
    if (this.fansList.isEmpty) return
    this.fansList.remove(userID)
    // The fans behind him have moved up, the first of them onto a page that was loaded already.
    this.fansPage = Math.floor(this.fansList.records.length / this.fansPageSize)
  }

  // --- people to find

  private async loadRecommend(): Promise<void> {
    const reply = await this.whileLoading(FriendHandler.instance.getRecommendList())
    if (reply && isAccepted(reply)) this.findPage.showRecommendations(reply.list ?? [])
  }

  delRecommend(userID: string): void {
    void this.findPage.delRecommend(userID)
  }

  $FRIEND_NEW_RECOMMEND(): void {
    selectPage(this.btnRecommend, 'new', MVCMgr.friendProxy.newRecommend > 0)
  }

  // --- the black list and likes

  private loadBlack(): Promise<void> {
    return this.load(FriendHandler.instance.getBlack())
  }

  onBlackUpdate(): void {
    this.blackList.show(orderBlocked(MVCMgr.friendProxy.getBlackDic().values()))
    this.showCount(this.btnBlack, 'labBlackNum', this.blackList.records.length)
  }

  $FRIEND_BLACK_UPDATE = this.onBlackUpdate
  $FRIEND_BLACK_DEL = this.onBlackUpdate

  /** Who is blocked is no fan any more. */
  $FRIEND_BLACK_ADD({ userID }: FriendInfo): void {
    this.onBlackUpdate()
    this.dropFan(userID)
  }

  async delBlack(userID: string): Promise<void> {
    if (await isAccepted(FriendHandler.instance.delBlack(userID), NOT_DONE)) Toasts.show('已将对方移出黑名单')
  }

  $USER_DATA_likeNum(): void {
    this.labZanNum.text = GlobalValue.userInfo.likeNum
  }

  private async loadZan(): Promise<void> {
    const reply = await this.whileLoading(PlayerHandler.instance.getLikeList())
    if (reply && isAccepted(reply)) this.zanList.show(reply.info ?? [])
  }

  // --- buttons

  @Click('btnSecret')
  onSecret(): void {
    this.comSecret.visible = !this.comSecret.visible
  }

  /** Some settings are also changed elsewhere, such as in the list of invitations, which opens over this window. */
  $USER_DATA_friendIndex(): void {
    for (const show of this.showSwitches) show()
  }

  @Click('btnRecomEnable')
  onRecommendSwitch(): void {
    // Whatever it is called: the tip has just one.
    const words = this.comRecomTip.getControllerAt(0)
    if (words) words.selectedIndex = !this.btnRecomEnable.selected
    flash(this.comRecomTip)
  }

  @Click('inviteBtn')
  onInvitations(): void {
    ModuleMgr.openModule(UIDefine.Invite, false, { type: InvitePageType.Recv })
  }

  @Click('btnBack')
  onBack(): void {
    this.closeWindow()
  }
}

/** Whether there may be famous players to show. After a refused request that is unknown, so their window asks again. */
async function canShowFamousPlayers(): Promise<boolean> {
  const reply = await GiftHandler.instance.getRankRecommendFollow()
  return !isAccepted(reply) || reply.data.length >= MIN_FAMOUS_PLAYERS
}
