/*
 * Hosts the pass's five tabs in one loader, and owns the three dialogs above them. Tabs never
 * reach the window directly: they dispatch events on PassCheckDefine.bus, to which initView
 * listens. A tab change, by button, event or back step, ends in onSetTab, which checks the season,
 * loads the tab and hands it the opening data. Data notifications go through updateTab, which only
 * refreshes the tab on show. The season, the opening and the pending lock animation are state
 * shared by both paths.
 */
import { LogId, PassCheckTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { buildWindow } from '#framework/module/OwnedWindow'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { Toasts } from '#framework/ui/Toasts'
import type { PassCheckChange } from '#models/UserProxy'
import { PassCheckBonusItem } from '#modules/UiPassCheck/dialogs/PassCheckBonusItem'
import { PassCheckBuyLevelWin } from '#modules/UiPassCheck/dialogs/PassCheckBuyLevelWin'
import { PassCheckBuyUpCheckWin } from '#modules/UiPassCheck/dialogs/PassCheckBuyUpCheckWin'
import { PassCheckTipsWin } from '#modules/UiPassCheck/dialogs/PassCheckTipsWin'
import { PassCheckChartTips } from '#modules/UiPassCheck/PassCheckChartTips'
import { PassBackground, PassCheckDefine, PassCheckEvent } from '#modules/UiPassCheck/PassCheckDefine'
import { PassCheckExchItem } from '#modules/UiPassCheck/PassCheckExchItem'
import { PassCheckExchUI } from '#modules/UiPassCheck/PassCheckExchUI'
import { PassCheckGrowUpUI } from '#modules/UiPassCheck/PassCheckGrowUpUI'
import { PassCheckLevelItem } from '#modules/UiPassCheck/PassCheckLevelItem'
import { PassExpCom } from '#modules/UiPassCheck/PassExpCom'
import type { PassTab, TabOpening } from '#modules/UiPassCheck/PassTab'
import { PassCheckRewardBigItem } from '#modules/UiPassCheck/reward/PassCheckRewardBigItem'
import { PassCheckRewardItem } from '#modules/UiPassCheck/reward/PassCheckRewardItem'
import { PassCheckRewardUI } from '#modules/UiPassCheck/reward/PassCheckRewardUI'
import { PassCheckChallengeItem } from '#modules/UiPassCheck/tasks/PassCheckChallengeItem'
import { PassCheckChallengeUI } from '#modules/UiPassCheck/tasks/PassCheckChallengeUI'
import { PassCheckTaskListItem } from '#modules/UiPassCheck/tasks/PassCheckTaskListItem'
import { PassCheckTaskUI } from '#modules/UiPassCheck/tasks/PassCheckTaskUI'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { mayCome } from '#session/rules/popups'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { queuePopup } from '#widgets/features/queuePopup'
import { SkinBackgroundMgr } from '#widgets/frames/SkinBackgroundMgr'
import { selectPage } from '#widgets/selectPage'

export interface PassCheckOpenParams {
  type?: PassCheckTabType
  /** The level whose reward the track shows. */
  openLevel?: number
}

interface Tab {
  item: string
  cls: new () => PassTab
  /** The tab with the reward track has none here, because it chooses the background itself. */
  background?: PassBackground
  /** The tab that the back button opens. Without it the button closes the pass. */
  back?: PassCheckTabType
  backLog: LogId
}

const { reward, task, growUp, challenge, exchange } = PassCheckTabType
/**
 * The keys double as page indexes of btnC, because selectedIndex is used to look up the entry. A
 * new tab needs an entry here and a page at the same index.
 */
const TABS: Partial<Record<PassCheckTabType, Tab>> = {
  [reward]: { item: 'PassCheckRewardUI', cls: PassCheckRewardUI, backLog: LogId.Log_3601 },
  [task]: { item: 'PassCheckTaskUI', cls: PassCheckTaskUI, background: PassBackground.TASKS, back: reward, backLog: LogId.Log_3622 },
  [growUp]: { item: 'PassCheckGrowUpUI', cls: PassCheckGrowUpUI, background: PassBackground.TASKS, back: reward, backLog: LogId.Log_3632 },
  [challenge]: { item: 'PassCheckChallengeUI', cls: PassCheckChallengeUI, background: PassBackground.TASKS, back: task, backLog: LogId.Log_3629 },
  [exchange]: { item: 'PassCheckExchUI', cls: PassCheckExchUI, background: PassBackground.EXCHANGE, back: reward, backLog: LogId.Log_3622 },
}
/**
 * The keys are item names in the package. Several items may share a class, as the four experience
 * bars do.
 */
const ITEM_CLASSES = {
  RewardItem: PassCheckRewardItem,
  RewardBigItem: PassCheckRewardBigItem,
  LevelItem: PassCheckLevelItem,
  BonusItem: PassCheckBonusItem,
  ExpBarCom: PassExpCom,
  RewardExpBarCom: PassExpCom,
  ChallengeExpCom: PassExpCom,
  ExchangeExpCom: PassExpCom,
  RewardChartTips: PassCheckChartTips,
  ExchChartTips: PassCheckChartTips,
  TaskListItem: PassCheckTaskListItem,
  ChallengeItem: PassCheckChallengeItem,
  ExchItem: PassCheckExchItem,
}
/**
 * TASKS has no entry, so for the task, growth and challenge tabs onSwitchBg passes undefined as
 * the name.
 */
const BACKGROUNDS: Partial<Record<PassBackground, string>> = {
  [PassBackground.REWARD]: 'PassReward',
  [PassBackground.FIGURE]: '10402bg',
  [PassBackground.EXCHANGE]: 'PassExch',
}
const TAB_LOGS = { btnReward: LogId.Log_3604, btnTask: LogId.Log_3605, btnGrowUp: LogId.Log_3606 }
const PASS_RANKING = 7
const PASS_ICON_STATISTIC = 3

/** Shows one tab at a time, and opens the dialogs that the tabs request. */
export class PassCheckWindow extends MyModuleWindow {
  override adaptScreen = true
  override fullScreen = true
  override showModal = false

  private uiLoader!: FuiLoader
  private bgBox!: FuiComponent
  @Controller('btnC') private btnC!: FuiController
  /**
   * Handed to the next tab that is shown, then replaced by onSetTab.
   */
  private opening: TabOpening = { openLevel: 0, isFirst: true }
  /** The season that the tabs show. */
  private season = 0
  /** The player has got the advanced pass: the reward track opens its locks as soon as it is shown. */
  private opensLocks = false
  /**
   * The dialogs are built at their first use and then kept, so each stays undefined until somebody
   * asks for it.
   */
  private buyLevelWin: PassCheckBuyLevelWin | undefined = undefined
  private buyUpWin: PassCheckBuyUpCheckWin | undefined = undefined
  private tipsWin: PassCheckTipsWin | undefined = undefined

  protected override initComponents(): void {
    for (const [item, cls] of Object.entries(ITEM_CLASSES)) this.registerComponent(item, cls)
    for (const { item, cls } of Object.values(TABS)) this.registerComponent(item, cls)
  }

  protected override initView(): void {
    super.initView()
    // Tabs stay in the loader's cache when another one is shown, and resetTabs goes through that
    // cache.
    this.uiLoader.useCache = true
    this.uiLoader.fit = 'stretch'
    this.btnC.onChanged(this.onSetTab, this)
    // These handlers only log the click. The change of tab arrives through onChanged above.
    for (const [name, logId] of Object.entries(TAB_LOGS)) this.getComponent(name).onClick(() => CMD.instance.operlog(logId))
    const { bus } = PassCheckDefine
    bus.addEventListener(PassCheckEvent.ON_BUY_LEVEL, () => this.onBuyLevelWin())
    bus.addEventListener(PassCheckEvent.ON_BUY_UP_PASS_CHECK, () => this.onBuyUpPassCheck())
    bus.addEventListener(PassCheckEvent.ON_SKIP_SET_TAB, ({ type }: { type: PassCheckTabType }) => this.select(type))
    bus.addEventListener(PassCheckEvent.SWTICH_BG_EVENT, ({ bgIdx }: { bgIdx: PassBackground }) => this.onSwitchBg(bgIdx))
  }

  override onStartUp({ type, openLevel = 0 }: PassCheckOpenParams = {}): void {
    this.opening = { openLevel, isFirst: true }
    // The season must be set before select. Otherwise checkSeason would see a change from the old
    // value and throw away the openLevel just stored.
    this.season = PassCheckModel.inst.pass.vs
    // A missing type, a type of 0 or one without an entry in TABS leads to the reward track.
    this.select(type && TABS[type] ? type : reward)
    this.showBtnRed()
  }

  // --- tabs

  private get shown(): PassTab | null {
    return this.uiLoader.component as PassTab | null
  }

  private select(type: PassCheckTabType): void {
    // Choosing the page that is already selected brings no change event, so the tab is set
    // directly. This matters when the pass is opened again on the page where it was left.
    if (this.btnC.selectedIndex === type) this.onSetTab()
    else this.btnC.selectedIndex = type
  }

  private onSetTab(): void {
    // Comes first, because a new season replaces the opening data that setData receives below.
    this.checkSeason()
    const type: PassCheckTabType = this.btnC.selectedIndex
    const { item, cls, background } = TABS[type]!
    // The package may have turned the loader with the page.
    if (!(this.shown instanceof cls)) this.uiLoader.url = FuiPackage.itemUrl(UIDefine.PassCheck, item)
    FuiUtil.adaptScreenSafeArea(this.shown)
    if (background) this.onSwitchBg(background)
    this.shown?.setData(this.opening)
    // The level waits for the reward track. If the pass opens on the tasks with openLevel 30, the
    // 30 is kept until the track is first shown, and is 0 from then on. isFirst is false after the
    // first tab, whichever it was.
    this.opening = { openLevel: type === reward ? 0 : this.opening.openLevel, isFirst: false }
    // The advanced pass may have been bought while another tab was on show. updateTab doesn't lead
    // back here, because checkSeason has already made the seasons equal.
    if (this.opensLocks) this.updateTab()
  }

  /** A new season begins in the open pass: its tabs forget which prize or week of the old one they show, and dialogs no longer sell that one's rewards. */
  private checkSeason(): void {
    const { vs } = PassCheckModel.inst.pass
    if (vs === this.season) return
    this.season = vs
    this.opening = { openLevel: 0, isFirst: true }
    this.closeDialogs()
    this.resetTabs()
  }

  private resetTabs(): void {
    // Covers the hidden tabs too, as they would otherwise come back with their old state.
    for (const tab of this.uiLoader.contentCache.values()) (tab as PassTab).resetUI()
  }

  private updateTab(): void {
    // A plain refresh isn't enough for a new season. onSetTab stores the new season, resets the
    // tabs and shows the current one with fresh opening data, so there is nothing left to update
    // after it.
    if (this.season !== PassCheckModel.inst.pass.vs) {
      this.onSetTab()
      return
    }
    // The flag is used up only on the reward track. On another tab it stays set, and onSetTab
    // comes back to it when the track is shown.
    const opensLocks = this.opensLocks && this.btnC.selectedIndex === reward
    if (opensLocks) this.opensLocks = false
    this.shown?.updateData(opensLocks)
  }

  private onSwitchBg(background: PassBackground): void {
    SkinBackgroundMgr.inst.createSkinBgRes(this.bgBox, BACKGROUNDS[background], BACKGROUNDS[background])
  }

  private showBtnRed(): void {
    // Together the two dots use the same conditions as showRed in PassCheckIcon: rewards waiting
    // on the track for one, an unset flag or a task reward for the other.
    const model = PassCheckModel.inst
    selectPage(this.getComponent<FuiComponent>('btnReward'), 'isRedC', model.levelRewardIdList.length > 0)
    selectPage(this.getComponent<FuiComponent>('btnTask'), 'isRedC', !model.pass.flag || model.checkGetReward())
  }

  $PASS_CHECK_DATA(change?: PassCheckChange): void {
    // The conditions stand inside the function, so they are tested when the queue runs it. By then
    // the window may have been closed.
    if (change?.openBuyUp) queuePopup(() => this.isShowing && mayCome('popup') && this.onBuyUpPassCheck())
    this.updateTab()
    this.buyLevelWin?.updateLevel()
    this.showBtnRed()
  }

  $PASS_CHECK_BUY_UP_DATA(): void {
    this.onBuyUpPassCheck()
  }

  $PASS_CHECK_SHOW_LOCK(): void {
    // Has to be set before updateTab, which reads it to decide whether the locks open now or
    // later.
    this.opensLocks = true
    this.updateTab()
  }

  $ITEM_DATA_UPDATE(): void {
    this.updateTab()
  }

  /** The reward track has a button for buying the skin's role, if the player doesn't own it. */
  $ROLE_DATA_UPDATE(): void {
    if (this.btnC.selectedIndex === reward) this.updateTab()
  }

  $ROLE_DATA_ADD(): void {
    this.$ROLE_DATA_UPDATE()
  }

  $CLIENT_POMELO_RECONET_SUCCESS(): void {
    // Goes through setData and not just updateTab, so the tab is set up again as if newly shown. A
    // season that changed during the break is noticed on the way.
    this.onSetTab()
    this.showBtnRed()
  }

  // --- buttons and dialogs

  @Click('btnClose')
  onBack(): void {
    // From the challenges the button leads to the tasks, from there to the reward track, and from
    // there out of the pass. The log belongs to the tab being left, so it is read before the
    // change.
    const { back, backLog } = TABS[this.btnC.selectedIndex as PassCheckTabType]!
    CMD.instance.operlog(backLog)
    if (back) this.select(back)
    else this.closeWindow()
  }

  @Click('btnRank')
  onRank(): void {
    CMD.instance.operlog(LogId.Log_3611)
    ModuleMgr.openModule(UIDefine.Rank, true, { selectIdx: PASS_RANKING })
  }

  @Click('btnRule')
  onOpenTips(): void {
    CMD.instance.operlog(LogId.Log_3602)
    this.tipsWin ??= buildWindow(PassCheckTipsWin, UIDefine.PassCheck, 'CheckTips')
    this.tipsWin.show()
  }

  private onBuyLevelWin(): void {
    const { pass, maxLevel } = PassCheckModel.inst
    // At the top level the dialog's limit, maxLevel minus the level, would be 0, so a message
    // takes its place.
    if (pass.level >= maxLevel) {
      Toasts.show('本赛季通行证已满级,无需购买等级')
      return
    }
    this.buyLevelWin ??= buildWindow(PassCheckBuyLevelWin, UIDefine.PassCheck, 'BuyLevelWin')
    this.buyLevelWin.show()
    // setData uses the stepper that the dialog creates in its initView, so it comes after show. It
    // also starts the selection afresh at each opening.
    this.buyLevelWin.setData()
  }

  private onBuyUpPassCheck(): PassCheckBuyUpCheckWin {
    CMD.instance.staticsIcon(PASS_ICON_STATISTIC)
    this.buyUpWin ??= buildWindow(PassCheckBuyUpCheckWin, UIDefine.PassCheck, 'BuyUpCheckWin')
    this.buyUpWin.show()
    this.buyUpWin.setData()
    return this.buyUpWin
  }

  /**
   * Dialogs not yet built are undefined in this list, so its users call them with "?.".
   */
  private get dialogs() {
    return [this.buyUpWin, this.buyLevelWin, this.tipsWin]
  }

  override onHide(): void {
    // The window is reused, so tabs and dialogs must not carry their state into the next opening.
    this.resetTabs()
    this.closeDialogs()
    super.onHide()
  }

  private closeDialogs(): void {
    for (const dialog of this.dialogs) dialog?.hideNow()
  }

  override dispose(): void {
    if (this.isDisposed) return
    // The listeners from initView hold on to this window, and would still answer events after its
    // end. This clears the whole bus, including listeners that others may have added.
    PassCheckDefine.bus.removeAll()
    for (const dialog of this.dialogs) dialog?.dispose()
    super.dispose()
  }
}
