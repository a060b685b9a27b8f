/*
 * Shows one store page at a time: `ctrlPage` decides which panel the loader holds, and the
 * matching entry of `singleWindowPages` fills it. Tabs, bus events and the opening request all go
 * through `gotoPage`, and the resulting page change leads to `updatePanelData`. Requests wait in
 * `params` and are dropped once they have been handed to a page, so that a later refresh doesn't
 * repeat them. `onStartUp` has to run before `onOpen`, which reads what it stored.
 */
import { Config } from '#common/Config'
import { LogId, LogType, StorePage } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalDefine } from '#framework/GlobalDefine'
import { Click, Controller } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { leaveStore, pageOfGoods, showCurrenciesOf, showScrollHints } from '#modules/Store/shell'
import { singleWindowItems } from '#modules/Store/unopened/singleWindowItems'
import { singleWindowPages } from '#modules/Store/unopened/singleWindowPages'
import { listenOnStoreBus } from '#modules/Store/unopened/storeBus'
import { UiTreasureExchangeWindow } from '#modules/Store/unopened/win/UiTreasureExchangeWindow'
import { UiTreasureGiftBagWindow } from '#modules/Store/unopened/win/UiTreasureGiftBagWindow'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SkinSoundMgr } from '#services/sound/SkinSoundMgr'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import type { StoreOpenParams } from '#widgets/features/shop/StoreDefine'
import { StoreEvent, TreasureSubPage } from '#widgets/features/shop/StoreDefine'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { selectPage } from '#widgets/selectPage'

/**
 * The shop as a single window, whose loader shows a panel for each page. Nothing opens it at present. The mediator of
 * "Store" could open it from the item "SingleWindow" and would then call `onOpen`.
 */
export class UiStoreWindow extends MyModuleWindow {
  override fullScreen = true
  override adaptScreen = true
  @Controller('ctrlPage') private ctrlPage!: FuiController
  /**
   * Has the same name as the window's own controller but belongs to `leftTab`. The listeners keep
   * the two on the same index.
   */
  @Controller('ctrlPage', 'leftTab') private ctrlTabs!: FuiController
  private leftTab!: FuiComponent
  private comUp!: FuiComponent
  private comDown!: FuiComponent
  private btnSkin!: FuiObject
  private btnEmoney!: FuiObject
  private btnTreasure!: FuiObject
  private moneyBox!: FuiComponent
  private panelLoader!: FuiLoader
  private moneyCom!: MoneyCom
  private stopListening?: () => void = undefined
  /** Requests of the caller that haven't been fulfilled yet. */
  private params: StoreOpenParams = {}
  /**
   * Index of the page that was filled last. The -1 matches no page, so the first filling counts as
   * new.
   */
  private lastPage = -1

  protected override initComponents(): void {
    // Each entry is a class followed by the names of the items that it serves.
    for (const [cls, ...items] of singleWindowItems) for (const item of items) this.registerComponent(item, cls)
  }

  protected override initView(): void {
    super.initView()
    this.panelLoader.useCache = true
    this.moneyCom = MoneyCom.create(this.moneyBox)
    this.btnEmoney.visible = FunctionSwitchConfig.inst.enableShopRMB
    this.btnTreasure.visible = FunctionSwitchConfig.inst.enabledTreasure
    selectPage(this, 'isIOS', Config.iosGameReview)
  }

  protected override initEvent(): void {
    // Tab and page set each other. This ends after one round, because a controller that already
    // has the index sends no event.
    this.ctrlTabs.onChanged(() => this.gotoPage(this.ctrlTabs.selectedIndex))
    this.ctrlPage.onChanged(this.onPageChange, this)
    this.leftTab.on(FuiEvents.SCROLL, () => showScrollHints(this.leftTab, this.comUp, this.comDown, 0))
    this.stopListening = listenOnStoreBus({
      [MainNotes.USER_DATA_UPDATE]: () => this.userDataUpdate(),
      [MainNotes.ITEM_DATA_UPDATE]: () => this.userDataUpdate(),
      [StoreEvent.GOTO_PAGE]: (index: number) => this.gotoPage(index),
    })
  }

  protected override removeEvent(): void {
    this.stopListening?.()
  }

  override onStartUp(params: StoreOpenParams = {}): void {
    // A copy, because fields are cleared as they are fulfilled, while the caller's object must
    // keep them for the delayed step below.
    this.params = { ...params }
    this.onMoneyUpdate()
    this.btnSkin.visible = GlobalDefine.openRoleSkin
    // By now `onOpen` may have used up the goods and the page parameter, so both are restored from
    // the original request and the panel is filled once more by force.
    this.scheduleOnce(() => {
      Object.assign(this.params, { gotoShopId: params.gotoShopId, pageParam: params.pageParam })
      this.updatePanelData(true)
    }, 1)
  }

  onOpen(): void {
    const { autoBuyShopId, gotoPage, subPage } = this.params
    // The page of the goods to buy wins over `gotoPage`, and the recommendations are the last
    // resort. Because of `||`, a 0 counts as not given.
    const page = (autoBuyShopId && pageOfGoods(autoBuyShopId)) || gotoPage || StorePage.Recommend
    if (autoBuyShopId) StoreMgr.inst.buyItem(autoBuyShopId)
    // The controller sends no event if the page stays the same, so it is shown here.
    if (this.ctrlPage.selectedIndex === page) this.updateSelectRole()
    this.gotoPage(page)
    const store = this.moduleMediator
    if (subPage === TreasureSubPage.Exchange) this.scheduleOnce(() => store.openModuleWindow(UiTreasureExchangeWindow, 'TreasureExchange'), 1)
    if (subPage === TreasureSubPage.StarBag) this.scheduleOnce(() => store.openModuleWindow(UiTreasureGiftBagWindow, 'TreasureGiftBag'), 1)
  }

  gotoPage(index: number): void {
    this.ctrlPage.selectedIndex = index
  }

  private get page() {
    // Looked up by the page's name, not its index. A page without an entry gives undefined, which
    // the callers allow for with `?.`.
    return singleWindowPages[this.ctrlPage.selectedPage]
  }

  private onPageChange(): void {
    this.ctrlTabs.selectedIndex = this.ctrlPage.selectedIndex
    // The tabs are in step by now, but without a loaded panel there is nothing to fill, and the
    // visit isn't logged either.
    if (!this.panelLoader.component) return
    const tabName = this.page?.tabName ?? '分页名称未配置！'
    SkinSoundMgr.inst.stopSound()
    this.updatePanelData(false)
    CMD.instance.operlog(LogId.Log_3401, LogType.OutBattle, [tabName])
  }

  /**
   * Fills the current panel if the page has changed, or in any case with `force`, which is how new
   * user data reaches a page that stays open.
   */
  private updatePanelData(force: boolean): void {
    const { selectedIndex: index } = this.ctrlPage
    const panel = this.panelLoader.component
    if (!panel || (!force && index === this.lastPage)) return
    if (index === StorePage.EMoney && !FunctionSwitchConfig.inst.enableShopRMB) {
      this.onClose()
      return
    }
    // The order matters. `fillPanel` copies `params` before it first waits, so they can be cleared
    // right after the call, and `isNew` must be worked out before `fitPanel` updates `lastPage`.
    // `pageParam` is kept until the treasure page has received it.
    void this.fillPanel(panel, index !== this.lastPage)
    Object.assign(this.params, { gotoShopId: undefined, moneyType: undefined }, index === StorePage.Treasure && { pageParam: undefined })
    this.fitPanel(panel)
    FuiUtil.adaptScreenSafeArea(panel)
  }

  private async fillPanel(panel: FuiComponent, isNew: boolean): Promise<void> {
    const { page } = this
    const opening = { ...this.params, window: this, isNew }
    showCurrenciesOf(this.moneyCom, page?.currencies)
    // Filling may take time, and a role can be selected only when its list is there.
    await page?.initView(panel, opening)
    page?.selectRole?.(panel, opening)
  }

  /**
   * Applies the request to a page that is already showing, without filling it again.
   */
  private updateSelectRole(): void {
    const { page } = this
    const panel = this.panelLoader.component
    if (!panel) return
    if (page?.selectRole) showCurrenciesOf(this.moneyCom)
    page?.selectRole?.(panel, this.params)
    this.params.gotoShopId = undefined
    this.fitPanel(panel)
  }

  /**
   * Stretches the panel over the loader, keeps it that size through the relation, and records the
   * page as filled.
   */
  private fitPanel(panel: FuiComponent): void {
    const { panelLoader } = this
    panel.x = 0
    panel.setSize(panelLoader.width, panelLoader.height)
    panel.addRelation(panelLoader, 'size')
    this.lastPage = this.ctrlPage.selectedIndex
  }

  private userDataUpdate(): void {
    // A hidden window skips the update.
    if (!this.isShowing) return
    this.onMoneyUpdate()
    this.updatePanelData(true)
  }

  private onMoneyUpdate(): void {
    this.moneyCom.updateMoney()
  }

  @Click('btnClose')
  onClose(): void {
    leaveStore()
    // Leaving the store may already have disposed this window, and then its loader must not be
    // touched.
    if (!this.isDisposed) this.panelLoader.clearCache()
    SkinSoundMgr.inst.stopSound()
  }
}
