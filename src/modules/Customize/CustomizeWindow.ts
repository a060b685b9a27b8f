import { Config } from '#common/Config'
import { CustomizeType, LogId, LogType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { CustomizeOpenParams, CustomizePage, RoleChoice } from '#modules/Customize/CustomizeData'
import { CustomizeTabItem, tabHasRed } from '#modules/Customize/CustomizeTabItem'
import { CustomizeListItem } from '#modules/Customize/list/CustomizeListItem'
import { CustomizeListPanel } from '#modules/Customize/list/CustomizeListPanel'
import { CustomizeBasePanel } from '#modules/Customize/panels/CustomizeBasePanel'
import { CustomizeHonorTipPanel } from '#modules/Customize/panels/CustomizeHonorTipPanel'
import { CustomizeItemFxPanel } from '#modules/Customize/panels/CustomizeItemFxPanel'
import { CustomizeHallwayFxPanel, CustomizeKnockoutFxPanel, CustomizeMoveFxPanel, CustomizeReviveFxPanel } from '#modules/Customize/panels/effectPanels'
import { CustomizeSprayPaintItem, CustomizeStickerItem } from '#modules/Customize/slots/CustomizeSlotItem'
import { CustomizeSprayPaintPanel } from '#modules/Customize/slots/CustomizeSprayPaintPanel'
import { CustomizeStickerPanel } from '#modules/Customize/slots/CustomizeStickerPanel'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiClass } from '#platform/ui/kinds'
import { fillList } from '#widgets/features/offers/fillList'
import { MoneyCom } from '#widgets/money/MoneyCom'

/** The page of each kind: its item in the package and its class. */
const PANELS: Record<CustomizeType, [item: string, type: FuiClass]> = {
  [CustomizeType.moveFx]: ['MoveFxPanel', CustomizeMoveFxPanel],
  [CustomizeType.itemFx]: ['ItemFxPanel', CustomizeItemFxPanel],
  [CustomizeType.hallwayFx]: ['HallwayFxPanel', CustomizeHallwayFxPanel],
  [CustomizeType.honorTip]: ['HonorTipPanel', CustomizeHonorTipPanel],
  [CustomizeType.sticker]: ['StickerPanel', CustomizeStickerPanel],
  [CustomizeType.reviveFx]: ['ReviveFxPanel', CustomizeReviveFxPanel],
  [CustomizeType.knockoutFx]: ['KnockoutFxPanel', CustomizeKnockoutFxPanel],
  [CustomizeType.sprayPaint]: ['SprayPaintPanel', CustomizeSprayPaintPanel],
}

const OTHER_CLASSES: Record<string, FuiClass> = {
  ListPanel: CustomizeListPanel,
  ListItem: CustomizeListItem,
  StickerListItem: CustomizeStickerItem,
  SprayPaintListItem: CustomizeSprayPaintItem,
  LeftTabItem: CustomizeTabItem,
}

const { moveFx, itemFx, hallwayFx, honorTip, sticker, reviveFx, sprayPaint } = CustomizeType
const TABS = [moveFx, itemFx, hallwayFx, honorTip, sticker, reviveFx, sprayPaint]
const TABS_IN_REVIEW = 5

/** The screen has a tab for each kind of customization. Each has its own preview; the list of entries is the same component for all. */
export class CustomizeWindow extends MyModuleWindow {
  override showModal = false

  private btnBack!: FuiButton
  private moneyBox!: FuiComponent
  private lstPage!: FuiList
  private contentLoader!: FuiLoader
  private listPanel!: CustomizeListPanel

  declare private money: MoneyCom
  /** Kept until the entry that they name has been selected. */
  private params: CustomizeOpenParams | undefined = undefined
  private type = moveFx
  private contentPanel: CustomizeBasePanel | null = null

  protected override initComponents(): void {
    for (const [item, type] of [...Object.values(PANELS), ...Object.entries(OTHER_CLASSES)]) this.registerComponent(item, type)
  }

  protected override initView(): void {
    super.initView()
    this.money = MoneyCom.create(this.moneyBox)
    const kinds = Config.iosGameReview ? TABS.slice(0, TABS_IN_REVIEW) : TABS
    fillList(this.lstPage, 'Customize/LeftTabItem', kinds, (tab: CustomizeTabItem, kind) => tab.setBtnData(kind, kind === kinds[0], kind === kinds.at(-1)))
    this.lstPage.onItemClick((tab: CustomizeTabItem) => this.onClickPageListItem(tab))
    this.contentLoader.useCache = true
    this.contentLoader.fit = 'stretch'
    this.contentLoader.onContentLoaded = () => this.onContentLoaded()
  }

  private get tabs(): readonly CustomizeTabItem[] {
    return this.lstPage.children as CustomizeTabItem[]
  }

  getTypeByPage(page: CustomizePage): CustomizeType {
    return page + 1
  }

  getPageByType(kind: CustomizeType): CustomizePage {
    return kind - 1
  }

  getPanelComName(page: CustomizePage): string {
    return PANELS[this.getTypeByPage(page)][0]
  }

  /** Some pages have no tab. */
  getTabBtn(page: CustomizePage): CustomizeTabItem | undefined {
    return this.tabs.find(({ kind }) => kind === this.getTypeByPage(page))
  }

  override onStartUp(params: CustomizeOpenParams = {}): void {
    const tab = this.getTabBtn(this.getPageByType(params.type ?? moveFx)) ?? this.tabs[0]
    this.params = params
    this.money.updateMoney()
    for (const each of this.tabs) each.setRed(tabHasRed(each.kind))
    this.lstPage.selectedIndex = this.tabs.indexOf(tab)
    this.onClickPageListItem(tab, true)
  }

  // --- changing the page

  onClickPageListItem(tab: CustomizeTabItem, forced = false): void {
    if (!forced && tab.kind === this.type) return
    // Stopped, because the end of an earlier change would interfere with this one.
    for (const name of ['hideContent', 'showContent']) this.getTransition(name).stop()
    this.setTouchable(false)
    this.unloadPanel()
    if (forced) this.load(tab)
    else this.getTransition('hideContent').play(() => this.load(tab))
  }

  private unloadPanel(): void {
    this.listPanel.onListItemSelected = null
    this.contentPanel?.onPanelUnload()
    this.contentPanel = null
  }

  private load(tab: CustomizeTabItem): void {
    this.type = tab.kind
    tab.clearTabRed()
    this.contentLoader.url = ''
    this.contentLoader.url = `ui://${this.contentPkgName}/${this.getPanelComName(this.getPageByType(tab.kind))}`
    CMD.instance.operlog(LogId.Log_3901, LogType.OutBattle, [tab.title])
  }

  private onContentLoaded(): void {
    const { listPanel, contentLoader, params } = this
    const panel = contentLoader.component
    if (!(panel instanceof CustomizeBasePanel)) return
    this.getTransition('showContent').play(() => this.setTouchable(true))
    this.contentPanel = panel
    panel.customizeType = listPanel.customizeType = this.type
    panel.listPanel = listPanel
    panel.setWindowFront(true)
    // The panel announces its role or item by a notification; its preview is then built once, by the list below.
    panel.onPanelLoaded(params)
    listPanel.onListItemSelected = (item) => panel.onListItemSelected(item)
    listPanel.updateData()
    if (params?.type !== this.type || !params.id) return
    listPanel.selectById(params.id)
    this.params = undefined
  }

  private setTouchable(on: boolean): void {
    for (const child of [this.btnBack, this.lstPage, this.contentLoader, this.listPanel]) child.touchable = on
  }

  // --- notifications

  onBelongingsChanged(): void {
    this.listPanel.updateView()
    this.money.updateMoney()
  }

  $USER_DATA_UPDATE = this.onBelongingsChanged
  $ITEM_DATA_UPDATE = this.onBelongingsChanged
  $ROLE_DATA_UPDATE = this.onBelongingsChanged
  $USER_HAVE_CUSTOMIZE_UPDATE = this.onBelongingsChanged
  $USER_USE_CUSTOMIZE_UPDATE = this.onBelongingsChanged

  $CUSTOMIZE_ROLE_CHANGED(choice: RoleChoice): void {
    this.contentPanel?.onRoleChanged(choice)
    this.listPanel.onRoleChanged(choice)
  }

  $CUSTOMIZE_ITEM_CHANGED({ id }: { id: number }): void {
    if (!(this.contentPanel instanceof CustomizeItemFxPanel)) return
    this.contentPanel.onItemChanged(id)
    this.listPanel.onItemChanged(id)
  }

  onWindowsChanged(): void {
    this.contentPanel?.setWindowFront(MyLayerMgr.instance.windowLayer.children.at(-1) === this)
  }

  $ON_WINDOW_ADDED = this.onWindowsChanged
  $ON_WINDOW_REMOVED = this.onWindowsChanged

  // --- closing

  /** The module closes with its only window, so that the next opening begins with new panels. */
  @Click('btnBack')
  closeModule(): void {
    this.setTouchable(false)
    this.hideForGood()
  }

  override onHide(): void {
    super.onHide()
    if (this.listPanel) this.unloadPanel()
  }

  override dispose(): void {
    if (this.isDisposed) return
    if (this.listPanel) this.unloadPanel()
    this.contentLoader?.clearCache()
    super.dispose()
  }
}
