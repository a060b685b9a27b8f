/*
 * Shows the player's own profile as a bar of tabs above one loader. A selection goes from the bar
 * to `onTabChanged`, after a short delay to `showChosenPage`, then to `load`, and when the loader
 * has its content to `setUpPage`, which fills the page. If the chosen tab is already shown,
 * loading is skipped and the page is only refilled. Notifications reach a page through `pageAs`,
 * so they pass without effect while a page of another class is shown.
 */
import type { FrameType } from '#common/define/Enums'
import { LogId, LogType, PersonalTabType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { PersonalAchiCom } from '#modules/PersonalSet/achievements/PersonalAchiCom'
import { PersonalDecorateBaseCom } from '#modules/PersonalSet/decorations/PersonalDecorateBaseCom'
import { PersonalGiftCom } from '#modules/PersonalSet/gifts/PersonalGiftCom'
import { GiftTab } from '#modules/PersonalSet/gifts/PersonalGiftItemCom'
import { PersonalMainCom } from '#modules/PersonalSet/main/PersonalMainCom'
import { PersonalTabBar } from '#modules/PersonalSet/PersonalTabBar'
import type { PersonalSetParams } from '#modules/PersonalSet/params'
import type { CombatRecord } from '#modules/PersonalSet/records/combatRecords'
import { PersonalRecordCom2 } from '#modules/PersonalSet/records/PersonalRecordCom2'
import { ITEM_CLASSES, TABS } from '#modules/PersonalSet/tabs'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { GiftHandler } from '#session/handlers/GiftHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** The page changes a little later than the tab, after all other effects of the same touch. */
const TAB_DELAY_MS = 50
/** The rows are refreshed this long after a download, when the replay covers them. */
const REPLAY_DELAY_MS = 5000

/** The player's own profile: a bar of tabs, and one page at a time. Each page is built once. */
export class PersonalSetWindow extends MyModuleWindow {
  @Controller('tab') private tab!: FuiController
  private uiLoader!: FuiLoader
  private maskCom!: FuiObject

  override fullScreen = true
  declare private tabBar: PersonalTabBar
  /** A copy, from which one-time requests are removed once they are fulfilled. */
  private params: PersonalSetParams = {}
  /** The tab whose page is shown. It changes a moment after the selection in the bar. */
  private shownTab: PersonalTabType | undefined = undefined

  protected override initComponents(): void {
    // The loader's pages must be instances of these classes, because `pageAs` and `setUpPage` tell
    // them apart by `instanceof`.
    for (const [item, type] of Object.entries(ITEM_CLASSES)) this.registerComponent(item, type)
  }

  protected override initView(): void {
    super.initView()
    this.uiLoader.useCache = true
    this.uiLoader.fit = 'stretch'
    // Set before any url, so the first page is filled as well.
    this.uiLoader.onContentLoaded = () => this.setUpPage()
    this.tabBar = new PersonalTabBar(this, (kind) => this.refreshDecorations(kind))
    this.tabBar.tab.onChanged(this.onTabChanged, this)
  }

  override onStartUp(params: PersonalSetParams): void {
    const wanted = params.type || PersonalTabType.Main
    this.params = { ...params }
    this.maskCom.visible = false
    // When opened again, the page of the last visit must not be visible even for a moment.
    if (!this.isShowing) this.load(undefined)
    // Selecting the tab that is already selected changes nothing in the controller, so the handler
    // is called directly.
    if (this.tabBar.tab.selectedPageId === wanted) this.onTabChanged()
    else this.setSelectTab(wanted)
    this.updateRedDot()
    MVCMgr.inputCacheProxy.personalSetWindowOpened = true
  }

  setSelectTab(tabId: string): void {
    // "0" is accepted although it has no entry in `TABS`. Any other unknown id is logged and the
    // selection stays.
    if (tabId in TABS || tabId === '0') this.tabBar.tab.selectedPageId = tabId
    else CMD.instance.operlog(LogId.Log_2401, LogType.OutBattle, ['分页名称未配置！-'])
  }

  // --- pages

  private onTabChanged(): void {
    this.tab.selectedIndex = this.tabBar.tab.selectedIndex
    // Quick changes end in one call: with taps at 0 and 30 ms the first timer is dropped, and the
    // page is chosen at 80 ms.
    this.unschedule(this.showChosenPage, this)
    this.scheduleOnce(this.showChosenPage, TAB_DELAY_MS, this)
  }

  private showChosenPage(): void {
    this.tabBar.onPageShown()
    // The page "0" belongs to no tab, and nothing is shown on it.
    const id = this.tab.selectedPageId
    const tab = id in TABS ? (id as PersonalTabType) : undefined
    if (tab === this.shownTab) this.setUpPage()
    else this.load(tab)
  }

  private load(tab: PersonalTabType | undefined): void {
    // Set before the url, because `setUpPage` reads it when the loader reports its content.
    this.shownTab = tab
    this.uiLoader.url = tab ? `ui://${this.contentPkgName}/${TABS[tab].item}` : ''
  }

  private setUpPage(): void {
    const [page, tab] = [this.uiLoader.component as ProfilePage | null, this.shownTab]
    // There may be no page yet, when a tab is chosen again during loading, or no tab, when the
    // loader has been emptied.
    if (!page || !tab) return
    // One class serves both gift tabs, so it has to be told which list to show.
    if (page instanceof PersonalGiftCom) page.initData(tab === PersonalTabType.Gift1 ? GiftTab.Received : GiftTab.Sent)
    else page.initData()
    const { type, videoID, openChangeProfile } = this.params
    if (page instanceof PersonalMainCom) {
      if (openChangeProfile) page.initOpenData(this.params)
      // Used up by the first showing of the main page; coming back to the tab later doesn't repeat
      // it.
      this.params.openChangeProfile = false
      this.checkTitleGuide()
    }
    if (tab === PersonalTabType.Gift1) GiftHandler.instance.clearReceiveByte()
    // The video belongs to the tab named in the parameters. Unlike the one-time requests it is
    // kept, so returning to that tab shows it again.
    if (page instanceof PersonalRecordCom2 && videoID && type === tab) page.showHand(videoID)
    CMD.instance.operlog(LogId.Log_2401, LogType.OutBattle, [`${TABS[tab].name}-${TABS[tab].subName ?? ''}`])
  }

  checkTitleGuide(): void {
    this.pageAs(PersonalMainCom)?.setTitleGuide(this.params.showTitleGuide)
    // Further calls pass false until the window is started again.
    this.params.showTitleGuide = false
  }

  /** The page, if it is of that class. */
  private pageAs<Page>(type: abstract new () => Page): Page | undefined {
    const page = this.uiLoader.component
    return page instanceof type ? page : undefined
  }

  private refreshDecorations(kind?: FrameType): void {
    const page = this.pageAs(PersonalDecorateBaseCom)
    // Without a kind whichever decoration page is shown is refreshed; with one, only a page of
    // that same kind.
    if (!kind || page?.kind === kind) page?.updateAllList()
  }

  // --- notifications

  updateRedDot(): void {
    this.tabBar.updateRedDot()
  }

  /**
   * The method is assigned unbound, here and in the similar fields below, so it has to be called
   * on the window for `this` to be right.
   */
  $USER_RECEIVE_GIFT_REDDOT = this.updateRedDot

  /**
   * The tab's red dot is updated even when no decoration page is shown.
   */
  $USER_DATA_frames(): void {
    this.tabBar.updateDecorateRed()
    this.refreshDecorations()
  }

  onWornChanged(): void {
    this.refreshDecorations()
  }

  /** The bag may have got what unlocks a decoration. */
  $ITEM_DATA_UPDATE = this.onWornChanged

  $USER_DATA_headFrameID = this.onWornChanged
  $USER_DATA_chatFrameID = this.onWornChanged
  $USER_DATA_raceFrameID = this.onWornChanged
  $USER_DATA_chatContentFrameID = this.onWornChanged
  $USER_DATA_backgroundFrameID = this.onWornChanged
  $USER_DATA_emakiFrameID = this.onWornChanged

  $USER_DATA_achievement(): void {
    this.pageAs(PersonalAchiCom)?.updateAllList()
  }

  $USER_DATA_receiveGiftLog(): void {
    this.pageAs(PersonalGiftCom)?.updateRedDotStatus()
    this.updateRedDot()
  }

  $USER_DATA_UPDATE(): void {
    this.pageAs(PersonalMainCom)?.initData()
    this.pageAs(PersonalGiftCom)?.updateUserInfo()
  }

  $NEW_GIFT_RECEIVE(): void {
    this.pageAs(PersonalGiftCom)?.onNewGiftReceive()
  }

  $UPDATE_GIFT_RECEIVE(): void {
    this.pageAs(PersonalGiftCom)?.onUpdateGiftReceive()
  }

  $USER_RECORD_UPDATE(logs: Record<number, CombatRecord[] | undefined>): void {
    const page = this.pageAs(PersonalRecordCom2)
    // Without such a page the argument isn't evaluated either, so `page.label` is not read from
    // undefined.
    page?.updateRecord(logs[page.label])
  }

  $FEEDBACK_SUCCESS(): void {
    this.pageAs(PersonalRecordCom2)?.updateMsgRecord()
  }

  // --- while a replay is downloaded

  $RECORD_FILE_DOWNLOAD(): void {
    this.maskCom.visible = true
  }

  $RECORD_FILE_DOWNLOAD_END(): void {
    this.maskCom.visible = false
    // The page is looked up when the time is over, so nothing happens if the player has moved to
    // another tab by then.
    this.scheduleOnce(() => this.pageAs(PersonalRecordCom2)?.refreshRows(), REPLAY_DELAY_MS)
  }

  /**
   * Touching the mask cancels the download: the request is aborted and forgotten, and the rows are
   * refreshed at once.
   */
  @Click('maskCom')
  onMaskTouched(): void {
    const cache = MVCMgr.inputCacheProxy
    this.maskCom.visible = false
    cache.watchWholeRecord?.abort()
    cache.watchWholeRecord = undefined
    this.pageAs(PersonalRecordCom2)?.refreshRows()
  }

  // --- closing

  @Click('backBtn')
  onBack(): void {
    CMD.instance.operlog(LogId.Log_2402)
    PlayerHandler.instance.resetNewLabel()
    this.closeWindow()
  }

  override dispose(): void {
    // Releases the pages that `useCache` has kept. The loader may be unset if the view was never
    // built.
    this.uiLoader?.clearCache()
    super.dispose()
  }
}

/**
 * `setUpPage` casts the loader's content to this type without a check, so each page class needs
 * the method.
 */
interface ProfilePage extends FuiComponent {
  /** Called each time its tab is shown. */
  initData(): void
}
