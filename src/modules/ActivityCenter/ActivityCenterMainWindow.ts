import { hasBit } from '#common/CBitOperation'
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { ActivityListBadgeType, ActivityModuleType, LogId, LogType, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { ActivityCenterBadgeRule } from '#models/activity/ActivityCenterBadgeRule'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { ActivityCenterTab } from '#modules/ActivityCenter/ActivityCenterTab'
import { PageSwitch } from '#modules/ActivityCenter/PageSwitch'
import { ScrollHints } from '#modules/ActivityCenter/ScrollHints'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import type { FingerTarget } from '#widgets/features/activity/pageContract'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface CenterParams {
  /** An activity's id, or the module of a top tab. */
  gotoPage?: number | string
  moduleType?: ActivityModuleType
}

export const kindOf = (params?: CenterParams) => params?.moduleType || ActivityModuleType.ACTIVITY_CENTER

const TAG = 'ActivityCenterMainWindow'

/** Whether a top tab is switched on, by its name. */
const TOP_TAB_SWITCHES: Record<string, (() => unknown) | undefined> = {
  [UIDefine.Announcement]: () => CommConfig.inst.acShowAnnouncement,
  [UIDefine.RedeemPrize]: () => CommConfig.inst.acShowRedeemPrize && !Config.isIOS,
  [UIDefine.OfficialAccount]: () => CommConfig.inst.acShowOfficialAccount,
  [UIDefine.ShareGift]: () => CommConfig.inst.acShowShareGift,
}

/** The tabs of one kind of center, and the place for their pages, each of which is a module of its own. */
export class ActivityCenterMainWindow extends MyModuleWindow {
  override adaptScreen = true
  override showModal = false
  private activityContainer!: FuiComponent
  private lstActivity!: FuiList
  private lstActivityTopTip!: FuiObject
  private lstActivityBottomTip!: FuiObject
  private lstTop!: FuiList
  private btnBack!: FuiObject
  private btnBindPhone!: FuiComponent
  private moneyBox!: FuiComponent
  private money!: MoneyCom
  private hints!: ScrollHints
  private pages: PageSwitch | undefined = undefined
  private kind = ActivityModuleType.ACTIVITY_CENTER
  /** The tabs stay while the center is open, even when an activity ends meanwhile. */
  private tabs = new Map<ActivityTypeData, ActivityCenterTab>()

  protected override initComponents(): void {
    for (const item of ['ActivityTab', 'TopTab']) this.registerComponent(item, ActivityCenterTab)
  }

  protected override initView(): void {
    super.initView()
    this.money = MoneyCom.create(this.moneyBox)
    this.hints = new ScrollHints(this.lstActivity, this.lstActivityTopTip, this.lstActivityBottomTip)
    this.pages = new PageSwitch(this, this.activityContainer, [this.btnBack])
    RedDotCom.create(this.btnBindPhone.getChild('redDotBox')).type = RedDotType.EXCLAM
    for (const list of [this.lstActivity, this.lstTop]) list.onItemClick((tab: ActivityCenterTab) => this.choose(tab, false))
    for (const tab of this.topTabs.filter(({ name }) => !TOP_TAB_SWITCHES[name]?.())) tab.dispose()
    selectPage(this.topTabs[0], 'isFirst', 1)
  }

  override onStartUp(params?: CenterParams): void {
    this.kind = kindOf(params)
    selectPage(this.contentPane, 'type', this.kind)
    if (this.kind === ActivityModuleType.ACTIVITY_CENTER) this.updateAnnouncementTip()
    this.listActivities()
    this.showNews()
    this.selectDefaultPage(params?.gotoPage)
    this.hints.update()
  }

  private get topTabs(): ActivityCenterTab[] {
    return this.lstTop.children as ActivityCenterTab[]
  }

  private listActivities(): void {
    const rows = MVCMgr.activityProxy.getAllActivityInCenter(this.kind)
    this.lstActivity.clearSelection()
    // Its colours stay with it, so it can't become the tab of another activity.
    for (const tab of this.tabs.values()) if (tab.isGolden) tab.dispose()
    this.lstActivity.returnAllToPool()
    const item = FuiPackage.itemUrl(this.contentPkgName, 'ActivityTab')
    this.tabs = new Map(rows.map((row) => [row, this.lstActivity.addFromPool(item) as ActivityCenterTab]))
    for (const [row, tab] of this.tabs) tab.setRow(row, row === rows.at(-1))
  }

  // --- choosing a page

  private selectDefaultPage(wanted: CenterParams['gotoPage']): void {
    const tab = wanted ? this.tabFor(wanted) : this.mostUrgentTab()
    if (!tab) {
      Log.w(TAG, '活动列表没有活动')
      return
    }
    this.choose(tab, true)
    if (tab.row) this.lstActivity.scrollToView(this.lstActivity.selectedIndex, true)
  }

  private tabFor(wanted: number | string): ActivityCenterTab | undefined {
    const tabs = [...this.tabs.values()]
    const tab = tabs.find(({ row }) => row?.id === Number(wanted)) ?? this.topTabs.find(({ name }) => name === wanted)
    if (!tab) Log.w(TAG, '没有找到对应页面', wanted)
    return tab ?? tabs[0]
  }

  /** The first tab with a reward, else the first with a dot. The order is that of the table, although finished activities are listed last. */
  private mostUrgentTab(): ActivityCenterTab | undefined {
    const ordered = [...this.tabs].sort(([a], [b]) => a.index - b.index || a.id - b.id)
    const withReward = ordered.find(([row]) => ActivityMgr.canGetReward(row.activityID))
    const withDot = ordered.find(([, tab]) => tab.showTip)
    return (withReward ?? withDot ?? ordered[0])?.[1]
  }

  private choose(tab: ActivityCenterTab, force: boolean): void {
    const { row } = tab
    const [own, other] = row ? [this.lstActivity, this.lstTop] : [this.lstTop, this.lstActivity]
    const module = row?.moduleName ?? tab.name
    own.selectedIndex = own.children.indexOf(tab)
    other.clearSelection()
    this.updateActivityTip()
    this.pages?.loadContentModule(module, row?.activityID, force)
    if (CommConfig.inst.acShowOfficialAccount) selectPage(this.contentPane, 'showQrcode', module !== UIDefine.OfficialAccount)
    CMD.instance.operlog(row ? LogId.Log_2801 : LogId.Log_2802, LogType.OutBattle, [tab.title])
  }

  // --- dots, badges and money

  private showNews(): void {
    this.updateActivityTip()
    this.updateBindPhone()
    this.money.updateMoney()
  }

  $UPDATE_USER_ACTIVITY_INFO = this.showNews
  $UPDATE_USER_ACTIVITY_CUSTOM_DATA = this.showNews
  $USER_DATA_UPDATE = this.showNews
  $ANNOUNCEMENT_DATA_UPDATE = this.updateAnnouncementTip

  private updateActivityTip(): void {
    for (const [{ id }, tab] of this.tabs) {
      tab.showTip = !tab.selected && MVCMgr.activityProxy.isShowActivityTip(id) > 0
      tab.badgeType = ActivityCenterBadgeRule.rule[id]?.(id) ?? ActivityListBadgeType.NONE
    }
  }

  private updateAnnouncementTip(): void {
    const tab = this.lstTop.findChild<ActivityCenterTab>(UIDefine.Announcement)
    if (tab) tab.showTip = MVCMgr.activityProxy.isShowAnnouncementTip
  }

  /** The button is shown until its reward was claimed. */
  private updateBindPhone(): void {
    this.btnBindPhone.visible = !!ChannelFun.bindPhone && !hasBit(GlobalValue.userInfo.serverIndex?.[1], 0)
    // In our own design the list makes room for the button.
    selectPageIfThere(this.lstActivity.parent, 'phone', this.btnBindPhone.visible)
  }

  @Click('btnBindPhone')
  onBindPhone(): void {
    ModuleMgr.openModule(UIDefine.BindPhone)
  }

  // --- the pages' finger

  $ACTIVITY_ADD_FINGER({ comp, priority, scale, container, getPos }: FingerTarget): void {
    this.addFingerTip(comp, priority, scale, container, getPos)
  }

  $ACTIVITY_REMOVE_FINGER({ comp }: FingerTarget): void {
    this.removeFingerTip(comp)
  }

  $ACTIVITY_UPDATE_FINGER(): void {
    this.orderFingerTip()
  }

  // --- leaving

  $ON_WINDOW_REMOVED(): void {
    if (MVCMgr.activityProxy.activityCenterIsOnTop) MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_CENTER_OPEN_COMPLETE)
  }

  $CLOSE_ACTIVITY_CENTER = this.closeModule

  @Click('btnBack')
  closeModule(): void {
    MVCMgr.activityProxy.isNewRewardTipDelayed = false
    if (this.trHide?.playing) return
    this.closeWindow()
    if (this.kind === ActivityModuleType.ACTIVITY_CENTER) MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_CENTER_CLOSED)
  }

  /** Closes the page, also when another screen has closed the center. Otherwise the hidden page would go on marking its news as seen. */
  override onHide(): void {
    super.onHide()
    this.pages?.close()
  }

  override dispose(): void {
    this.pages?.close()
    super.dispose()
  }
}
