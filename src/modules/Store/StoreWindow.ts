import { Config } from '#common/Config'
import { ActivityModuleType, LogId, LogType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { StoreBtnPage } from '#modules/Store/StoreBtnPage'
import { leaveStore, pageOfGoods, SMONEY_PAGE, showCurrenciesOf, showScrollHints } from '#modules/Store/shell'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { StoreTypeData } from '#tables/readers/StoreConfig'
import { StoreConfig } from '#tables/readers/StoreConfig'
import { LatestRequest } from '#widgets/features/LatestRequest'
import type { StoreOpenParams, StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreDefine } from '#widgets/features/shop/StoreDefine'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { putInto } from '#widgets/putInto'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The loading mark isn't shown for pages that open faster than this. */
const LOADING_DELAY_MS = 100
const SCROLL_SLACK = 10

/** The shop: tabs, the currency bar, and a container for the page. Each tab has a module of its own, whose window is put into the container. */
export class StoreWindow extends MyModuleWindow {
  override fullScreen = true
  override adaptScreen = true
  private lstBtnPage!: FuiList
  private moduleBox!: FuiComponent
  private moneyBox!: FuiComponent
  private comUp!: FuiComponent
  private comDown!: FuiComponent
  private moneyCom!: MoneyCom
  private readonly buttons = new Map<number, StoreBtnPage>()
  private readonly openings = new LatestRequest()
  /** Requests of the caller that haven't been fulfilled yet. */
  private params: StoreOpenParams = {}
  private chosenTab: StoreBtnPage | null = null
  /** The row whose module is open or opening. */
  private openRow: StoreTypeData | null = null

  protected override initComponents(): void {
    this.registerComponent('BtnPage', StoreBtnPage)
  }

  protected override initView(): void {
    super.initView()
    this.moneyCom = MoneyCom.create(this.moneyBox)
    selectPage(this, 'isIOS', Config.iosGameReview)
    selectPage(this, 'showGift', 1)
    this.lstBtnPage.returnAllToPool()
    for (const [index, row] of StoreConfig.inst.getBtnTabList().entries()) {
      const button = this.lstBtnPage.addFromPool() as StoreBtnPage
      button.setData(row, index)
      this.buttons.set(row.btnTabID, button)
    }
    this.lstBtnPage.ensureSize()
    this.lstBtnPage.onItemClick(this.lstBtnPageClickItem, this)
    this.lstBtnPage.on(FuiEvents.SCROLL, this.lstBtnPageScroll, this)
    this.lstBtnPageScroll()
  }

  override onStartUp(params: StoreOpenParams = {}): void {
    const requestedPage = params.gotoPage === SMONEY_PAGE ? StorePage.Money : params.gotoPage
    const gotoPage = (params.autoBuyShopId && pageOfGoods(params.autoBuyShopId)) || requestedPage || StorePage.Recommend
    this.params = { ...params, gotoPage }
    this.moneyCom.updateMoney()
    this.scheduleOnce(() => {
      // Set again, because a tap on another tab may have reset them meanwhile.
      Object.assign(this.params, { gotoShopId: params.gotoShopId, pageParam: params.pageParam })
      this.selectDefaultPage()
    }, 1)
  }

  $USER_DATA_UPDATE(): void {
    this.moneyCom.updateMoney()
  }

  $ITEM_DATA_UPDATE(): void {
    this.moneyCom.updateMoney()
  }

  // --- tabs

  /** Opens the first tab if the requested page is hidden or unknown. */
  private selectDefaultPage(): void {
    const row = StoreConfig.inst.getTypeData(this.params.gotoPage, false)
    const button = (row && this.buttons.get(row.btnTabID)) ?? (this.lstBtnPage.getChildAt(0) as StoreBtnPage)
    this.lstBtnPage.selectedIndex = button.index
    if (!button.storeTD.moduleName) return
    this.lstBtnPageClickItem(button)
    this.lstBtnPage.scrollToView(button.index)
  }

  private lstBtnPageClickItem(button: StoreBtnPage): void {
    if (button === this.chosenTab) return
    const row = button.storeTD
    this.chosenTab = button
    CMD.instance.operlog(LogId.Log_3401, LogType.OutBattle, [row.btnTabName])
    showCurrenciesOf(this.moneyCom, Number(row.id))
    selectPageIfThere(this, 'ctrlPage', Number(row.id))
    this.loadSubModule(row)
    // Reset, because they only concern the first page.
    Object.assign(this.params, { gotoShopId: undefined, moneyType: undefined, pageParam: undefined })
  }

  private lstBtnPageScroll(): void {
    showScrollHints(this.lstBtnPage, this.comUp, this.comDown, SCROLL_SLACK)
  }

  // --- the tab's module

  private loadSubModule(row: StoreTypeData): void {
    if (row === this.openRow) {
      Log.d(StoreDefine.ModuleName, '跳过加载相同子模块')
      return
    }
    this.closeSubModule()
    if (!row.moduleName) {
      Log.d(StoreDefine.ModuleName, 'store.csv未配置子模块')
      return
    }
    const isCurrent = this.openings.begin()
    const { gotoShopId, subPage, moneyType, pageParam: selID } = this.params
    const requests = Object.fromEntries(Object.entries({ gotoShopId, subPage, moneyType, selID }).filter(([, value]) => value))
    const onOpend = (page?: ModuleWindow) => {
      if (isCurrent()) this.onOpend(page)
    }
    const record: StoreTabParams = { container: this.moduleBox, onOpend, ...requests, ...row.startParams }
    this.showLoading = true
    this.openRow = row
    ModuleMgr.afterOpening(row.moduleName, (isOpen) => {
      if (!isOpen && isCurrent()) this.resetTab()
    })
    ModuleMgr.openModule(row.moduleName, false, record)
  }

  private onOpend(page?: ModuleWindow): void {
    if (page) this.embedPage(page)
    this.onAutoOpenBuyItem()
    this.showLoading = false
  }

  private embedPage(page: ModuleWindow): void {
    const { moduleBox } = this
    page.adaptScreen = true
    page.centerDisplay = false
    page.showModal = false
    page.doAdaptScreen = () => page.setSize(moduleBox.width, moduleBox.height)
    page.setPosition(0, 0)
    page.doAdaptScreen()
    page.registerObserver()
    putInto(moduleBox, page)
  }

  /** The page is resized again, because it may have adapted to the screen before its container did. */
  protected override AdaptAfter(): void {
    for (const page of this.moduleBox.children) if (page instanceof ModuleWindow) page.doAdaptScreen()
    this.lstBtnPageScroll()
  }

  private onAutoOpenBuyItem(): void {
    const { autoBuyShopId } = this.params
    this.params.autoBuyShopId = undefined
    if (autoBuyShopId) StoreMgr.inst.buyItem(autoBuyShopId)
  }

  private closeSubModule(): void {
    const { openRow } = this
    this.openings.cancel()
    this.openRow = null
    this.showLoading = false
    if (openRow) ModuleMgr.closeModule(openRow.moduleName)
  }

  /** Closes the page. A tap on its tab opens it again. */
  private resetTab(): void {
    this.chosenTab = null
    this.closeSubModule()
  }

  resetUI(): void {
    this.unScheduleAll()
    this.params.autoBuyShopId = undefined
    this.resetTab()
  }

  private set showLoading(isOn: boolean) {
    this.unschedule(this.showLoadingMark, this)
    if (isOn) this.scheduleOnce(this.showLoadingMark, LOADING_DELAY_MS, this)
    else selectPage(this, 'loading', 0)
  }

  private showLoadingMark(): void {
    selectPage(this, 'loading', 1)
  }

  // --- buttons

  @Click('btnClose')
  onClose(): void {
    leaveStore()
  }

  @Click('btnGift')
  onOpenGift(): void {
    CMD.instance.operlog(LogId.Log_2036)
    ModuleMgr.openModule(UIDefine.ActivityCenter, false, { moduleType: ActivityModuleType.DISCOUNT_CENTER })
  }
}
