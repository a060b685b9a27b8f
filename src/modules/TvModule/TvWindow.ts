/*
 * Lets the player switch between the live channels and the community's videos. A click on a live
 * tab makes onChannel look up its channel in LIVE_TABS, put up a waiting page and ask
 * AudienceTvHandler for players; the answer returns through $AUDIENCE_TV, which fills the page if
 * its channel is still selected. pageOf builds pages on demand and keeps them until dispose, while
 * showPage lets winPos hold one at a time. Notifications about follows and videos go to pages that
 * exist already and build none.
 */
import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { VideoChanges } from '#models/vo/videos'
import { TvDanItem } from '#modules/TvModule/live/TvDanItem'
import { TvFocusCom } from '#modules/TvModule/live/TvFocusCom'
import { TvItem } from '#modules/TvModule/live/TvItem'
import { TvItemCom } from '#modules/TvModule/live/TvItemCom'
import { TvItemMaskAni } from '#modules/TvModule/live/TvItemMaskAni'
import { TvWinCom } from '#modules/TvModule/live/TvWinCom'
import { audienceTV, TOO_FAST, TvType } from '#modules/TvModule/TvEnum'
import { TvRuleWin } from '#modules/TvModule/TvRuleWin'
import { TvVideoCom } from '#modules/TvModule/video/TvVideoCom'
import { TvVideoItem } from '#modules/TvModule/video/TvVideoItem'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { TvChannel, TvUser } from '#session/handlers/AudienceTvHandler'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'
import { playedByCode } from '#widgets/effects'
import { Cooldown } from '#widgets/features/Cooldown'
import { selectPage } from '#widgets/selectPage'

/**
 * A tab without an entry has no live channel: onChannel and sendRefresh do nothing there. The
 * channel of followed players has no log, so opening it sends no operlog.
 */
const LIVE_TABS: Record<number, { channel: TvChannel; log?: LogId } | undefined> = {
  [TvType.typeWin]: { channel: audienceTV.channel1, log: LogId.Log_2713 },
  [TvType.typeFocus]: { channel: audienceTV.channel2 },
  [TvType.typeHuman]: { channel: audienceTV.channel3, log: LogId.Log_2714 },
  [TvType.typeGhost]: { channel: audienceTV.channel4, log: LogId.Log_2715 },
}

/** The pages by the names of their package items. */
interface Pages {
  TvWinCom: TvWinCom
  TvFocusCom: TvFocusCom
  TvVideoCom: TvVideoCom
}

/** Four channels of running battles, and the community's videos. */
export class TvWindow extends MyModuleWindow {
  override fullScreen = true
  override showModal = false
  private winPos!: FuiComponent
  private btnRecommed!: FuiButton
  private btnVideo!: FuiButton
  @Controller('btnC', 'leftPartCom') private tabs!: FuiController

  /** Each page is built when it is first shown. */
  private readonly pages: Partial<Pages> = {}
  private readonly refreshes = new Cooldown(1, TOO_FAST)
  /**
   * Set by onVideos. It keeps a late answer from bringing the badge back, and makes closeModule
   * call clrNew.
   */
  private hasOpenedVideos = false
  private ruleWin: TvRuleWin | null = null

  private get tab() {
    return LIVE_TABS[this.tabs.selectedIndex]
  }

  /** The page of the selected channel. */
  private get livePage(): TvWinCom | TvFocusCom | undefined {
    // The followed players have a page of their own; the other three channels share TvWinCom.
    return this.tab && this.pageOf(this.tab.channel === audienceTV.channel2 ? 'TvFocusCom' : 'TvWinCom')
  }

  protected override initComponents(): void {
    // The keys are the names of package items. Only DanItem differs from the name of its class.
    const classes = { TvItemMaskAni, DanItem: TvDanItem, TvItem, TvItemCom, TvWinCom, TvFocusCom, TvVideoCom, TvVideoItem }
    for (const [item, type] of Object.entries(classes)) this.registerComponent(item, type)
  }

  protected override initEvent(): void {
    for (const name of ['t0', 't1']) playedByCode(this.getTransition(name))
    // The clicked controller belongs to leftPartCom. The window has its own btnC, which must
    // follow it.
    this.tabs.onChanged(() => selectPage(this, 'btnC', this.tabs.selectedIndex))
  }

  override onStartUp(): void {
    this.hasOpenedVideos = false
    this.tabs.selectedIndex = TvType.typeWin
    this.$USER_DATA_UPDATE()
    // Selecting the tab only copies the index to the window's controller, so the first list has to
    // be asked for here.
    this.onChannel()
    void this.showFriendVideoBadge()
  }

  override showAnimation(): void {
    this.getTransition('t0').play()
    super.showAnimation()
  }

  override onHide(): void {
    super.onHide()
    this.unScheduleAll()
    this.pages.TvWinCom?.resetUI()
    this.pages.TvVideoCom?.closePopup()
    this.ruleWin?.dispose()
    // Without null, onRule would show the disposed window again instead of creating a new one.
    this.ruleWin = null
    void CommunityVideoHandler.instance.close()
  }

  override dispose(): void {
    this.ruleWin?.dispose()
    // Pages that showPage took out of winPos are no longer children of the window, so its own
    // dispose wouldn't reach them.
    for (const page of Object.values(this.pages)) page.dispose()
    super.dispose()
  }

  // --- buttons

  @Click('btnSeriesWin')
  @Click('btnFocus')
  @Click('btnHuman')
  @Click('btnGhost')
  onChannel(): void {
    const tab = this.tab
    if (!tab) return
    const page = this.showPage('TvWinCom')
    // The followed players wait on TvWinCom too, until $AUDIENCE_TV puts TvFocusCom in its place.
    // null starts the page's waiting time, and the stored channel is the one that its retry button
    // asks for.
    page.setWinData(null, tab.channel)
    page.setFirstOpenFlag(true)
    if (tab.log) CMD.instance.operlog(tab.log)
    AudienceTvHandler.instance.cmdAudienceTV(audienceTV.oper1, tab.channel)
  }

  @Click('btnVideo')
  onVideos(): void {
    this.hasOpenedVideos = true
    selectPage(this.btnVideo, 'badgeType', 0)
    void this.showPage('TvVideoCom').onRefresh()
  }

  @Click('btnRefurbish')
  sendRefresh(): void {
    if (!this.refreshes.accepts() || !this.tab) return
    // Set before the request, so that the cards flicker when the answer fills them.
    this.livePage?.setRefrashFlag(true)
    AudienceTvHandler.instance.cmdAudienceTV(audienceTV.oper2, this.tab.channel)
  }

  @Click('btnRecommed')
  onPushToggle(): void {
    AudienceTvHandler.instance.cmdAudienceTVpropelling(Number(this.btnRecommed.selected), (reply) => {
      // The button already shows the new choice. If the reply isn't accepted, it goes back to the
      // stored value: with propelling still 0, it is unselected again.
      if (!isAccepted(reply) && !this.isDisposed) this.$USER_DATA_UPDATE()
    })
  }

  @Click('btnRule')
  onRule(): void {
    this.ruleWin ??= new TvRuleWin()
    this.ruleWin.show()
  }

  /** After a watched battle the lobby is closed, so it is opened before the TV closes. */
  @Click('btnClose')
  closeModule(): void {
    const exit = this.getTransition('t1')
    // A second click during the closing animation would start it anew.
    if (exit.playing) return
    if (!ModuleMgr.moduleIsOpen(UIDefine.HudMain)) {
      ModuleMgr.delayCloseModule(UIDefine.TvModule)
      ModuleMgr.openModule(UIDefine.HudMain)
      return
    }
    // The cards leave one after another, at 0, 125 and 250 ms for the first three. The module
    // closes when t1 ends and doesn't wait for them.
    this.livePage?.playCloseAni()
    exit.play(() => ModuleMgr.closeModule(UIDefine.TvModule))
    if (this.hasOpenedVideos) void CommunityVideoHandler.instance.clrNew()
  }

  // --- notifications

  $USER_DATA_UPDATE(): void {
    this.btnRecommed.selected = GlobalValue.userInfo.propelling === 1
  }

  /** An answer for a tab that the player has left is ignored. */
  $AUDIENCE_TV({ userInfoList, channel }: { userInfoList: TvUser[]; channel: TvChannel }): void {
    if (channel !== this.tab?.channel) return
    if (channel === audienceTV.channel2) this.showPage('TvFocusCom').setFocusData(userInfoList, channel)
    else this.showPage('TvWinCom').setWinData(userInfoList, channel)
  }

  /**
   * The same function as the button's, so the notification shares its cooldown and its check of
   * the tab.
   */
  $REFRESH_AUDIENCE_TV = this.sendRefresh

  $FRIEND_FOLLOW_ADD(): void {
    // If the page isn't built yet, nothing is lost: a card reads the follow state whenever it is
    // filled.
    this.pages.TvWinCom?.updateFocus()
  }

  $FRIEND_FOLLOW_DEL(): void {
    this.pages.TvWinCom?.updateFocus()
  }

  $FRIEND_FOLLOW_UPDATE(): void {
    this.pages.TvWinCom?.updateFocus()
  }

  $TVVIDEO_LIST_UPDATE(): void {
    this.pages.TvVideoCom?.onCommUpdate()
  }

  $USER_DATA_communityVideo(): void {
    this.pages.TvVideoCom?.onCommUpdate()
  }

  $TVVIDEO_VideoInfo(): void {
    this.pages.TvVideoCom?.onCommUpdate()
  }

  $TVVIDEO_CommunityVideo(changes: VideoChanges): void {
    this.pages.TvVideoCom?.onVideoChange(changes)
  }

  // --- pages

  private pageOf<Item extends keyof Pages>(item: Item): Pages[Item] {
    // One name serves as the key of the kept page and as the package item to create, which also
    // ties the returned type to it.
    this.pages[item] ??= this.createObject<Pages[Item]>(item)!
    return this.pages[item] as Pages[Item]
  }

  private showPage<Item extends keyof Pages>(item: Item): Pages[Item] {
    const page = this.pageOf(item)
    // A page that is already up stays untouched, so this may be called with every answer.
    // Otherwise winPos is emptied first; the removed page stays in pages with its state.
    if (page.parent) return page
    this.winPos.removeChildren()
    this.winPos.addChild(page).setSize(this.winPos.width, this.winPos.height)
    page.addRelation(this.winPos, 'size')
    return page
  }

  private async showFriendVideoBadge(): Promise<void> {
    const { code, friendList } = await CommunityVideoHandler.instance.videoList()
    // The list may arrive after the window is gone or after the player has opened the videos. The
    // badge needs a code of 0, at least one friend in the list and videos not opened yet.
    if (!this.isDisposed) selectPage(this.btnVideo, 'badgeType', !code && !this.hasOpenedVideos && !!friendList?.length)
  }
}
