/*
 * Shows one VIP level at a time with its privileges, a preview of the selected one and the
 * player's progress. The start, the arrows and changes of the noble data all lead to
 * `showLevelInfo`. It sets `curLevel` and `privileges` before anything else is drawn, because
 * selection, preview and progress read them. The level on view need not be the one the player has.
 */
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { WindowClass } from '#framework/module/WindowOpening'
import { BenefitWindow } from '#modules/VIP/BenefitWindow'
import type { VIPParams } from '#modules/VIP/noble'
import { myNoble, progressOf, showBadge, vipLevels } from '#modules/VIP/noble'
import { PrivilegeBox } from '#modules/VIP/PrivilegeBox'
import { PrivilegeItem } from '#modules/VIP/PrivilegeItem'
import { LOOKS } from '#modules/VIP/privilegeLooks'
import { RuleWindow } from '#modules/VIP/RuleWindow'
import { SettingWindow } from '#modules/VIP/SettingWindow'
import { VIPDownWindow } from '#modules/VIP/VIPDownWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { NobleLevelUpExpConfig } from '#tables/readers/NobleLevelUpExpConfig'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { ScreenWindow } from '#widgets/features/items/ScreenWindow'
import { fillList } from '#widgets/features/offers/fillList'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Its dialog belongs above this window, which is only shown after `onStartUp`. */
const DOWN_CHECK_MS = 10

/** Pages of "full". */
enum ProgressPage {
  /**
   * The values are the page numbers passed to `selectPage`, so their order must match the
   * controller.
   */
  Rising,
  Top,
  Dropped,
}

/** The player's VIP level, and what each level brings. */
export class VIPWindow extends ScreenWindow {
  private vipIcon!: FuiComponent
  private ldrPreview!: FuiLoader
  private lstPriv!: FuiList
  private progress!: FuiProgressBar
  private labCurLevel!: FuiObject
  private labDownLevel!: FuiObject
  private labSMoney!: FuiObject
  private labNextLevel!: FuiObject
  private btnLeft!: FuiObject
  private btnRight!: FuiObject

  private curLevel = 1
  /**
   * In the order of the list's cells, so that a cell's index also finds its row.
   */
  private privileges: readonly NoblePrivilegeTypeData[] = []

  protected override initComponents(): void {
    this.registerComponent('PrivBox', PrivilegeBox)
    this.registerComponent('privilegeItem', PrivilegeItem)
    this.registerComponent('vipIcon', ImageLoaderCom)
  }

  protected override initView(): void {
    super.initView()
    this.lstPriv.onItemClick((cell: FuiObject) => this.select(this.lstPriv.getChildIndex(cell)))
  }

  private get maxLevel(): number {
    // Takes the last row as the highest, which needs a table in ascending order. An empty table
    // gives 1.
    return vipLevels().at(-1)?.level ?? 1
  }

  /**
   * The module passes `[params]`, so an opening without parameters arrives as undefined and gets
   * the default.
   */
  override onStartUp({ level, priv }: VIPParams = {}): void {
    const own = this.showUserVip()
    this.showLevelInfo(level ?? own, priv)
    this.scheduleOnce(() => this.showLevelDrop(), DOWN_CHECK_MS)
  }

  $USER_DATA_noble(): void {
    // New data never moves the page down: with level 6 on view, a rise to 7 shows 7, and a later
    // fall to 5 leaves 7 there. It does select the first privilege again.
    this.showLevelInfo(Math.max(this.showUserVip(), this.curLevel))
  }

  showUserVip(): number {
    const { level } = myNoble()
    this.labCurLevel.text = `v${level}`
    return level
  }

  /** The privileges of the highest levels come first; those of equal rank stand as in the table. */
  showLevelInfo(requestedLevel: number, priv?: number): void {
    // A player of level 0 sees level 1, and a request beyond the table shows the highest level.
    const level = Math.max(1, Math.min(requestedLevel, this.maxLevel))
    this.curLevel = level
    this.btnLeft.visible = level > 1
    this.btnRight.visible = level < this.maxLevel
    showBadge(this.vipIcon, level, true)
    const open = NoblePrivilegeConfig.inst.dicList.filter(({ openLevel }) => openLevel <= level)
    // `filter` has made a new array, so the table keeps its order. With equal `openLevel`, the
    // larger `orderId` comes first.
    this.privileges = open.sort((a, b) => b.openLevel - a.openLevel || b.orderId - a.orderId)
    fillList(this.lstPriv, 'VIP/privilegeItem', this.privileges, (cell: PrivilegeItem, row) => cell.setData(row, level))
    this.showProgress()
    const requested = this.privileges.findIndex(({ id }) => id === priv)
    // `findIndex` gives -1 without a match, which becomes the first row. With no rows there is
    // nothing to select or preview.
    if (this.privileges.length > 0) this.select(Math.max(0, requested))
  }

  private get progressPage(): ProgressPage {
    const { level, hisLevel } = myNoble()
    // Checked first, so a player who has dropped gets this page whatever his level is now.
    if (hisLevel > level) return ProgressPage.Dropped
    return level >= this.maxLevel ? ProgressPage.Top : ProgressPage.Rising
  }

  private showProgress(): void {
    const noble = myNoble()
    const page = this.progressPage
    selectPage(this, 'full', page)
    this.labDownLevel.text = noble.hisLevel
    // Top and Dropped keep the full bar; only Rising calculates a share.
    this.progress.value = 100
    if (page !== ProgressPage.Rising) return
    // At level 2 with 300 points, where level 2 needs 200 and level 5 needs 1000, viewing level 5
    // gives 700 missing and 100 * 100 / 800 = 12.5 percent.
    const { target, missing, percent } = progressOf(noble, this.curLevel, (level) => NobleLevelUpExpConfig.inst.getTypeData(level)?.levelUpExp ?? 0)
    this.progress.value = percent
    this.labSMoney.text = missing
    this.labNextLevel.text = `v${target}`
  }

  private select(index: number): void {
    this.lstPriv.selectedIndex = index
    this.lstPriv.scrollToView(index)
    this.showItemPreview(this.privileges[index], this.curLevel)
  }

  /** The page shows the privilege's preview in the loader. */
  showItemPreview(row: NoblePrivilegeTypeData, level: number): void {
    selectPageIfThere(this.contentPane, 'priv', row.id)
    const preview = this.ldrPreview.component
    // The loader may hold no component for this page; then there is nothing to fill.
    if (!preview) return
    preview.getChild<FuiComponent>('comBg').getChild('txtPreviewLv').text = `v${level}`
    LOOKS[row.id]?.fillPreview?.(preview, row, level)
    preview.setSize(this.ldrPreview.width, this.ldrPreview.height)
  }

  /** Tells the player that his level has dropped, once until the game is closed. */
  private showLevelDrop(): void {
    const { level, hisLevel } = myNoble()
    if (level >= hisLevel || MVCMgr.inputCacheProxy.vipDownNotice) return
    // Set before the dialog opens, so that a later start of this window doesn't open it again.
    MVCMgr.inputCacheProxy.vipDownNotice = true
    this.openDialog(VIPDownWindow, 'VipDownUI')
  }

  @Click('btnBenefit')
  onBenefit(): void {
    this.openDialog(BenefitWindow, 'BenefitUI')
  }

  @Click('btnRule')
  onRule(): void {
    this.openDialog(RuleWindow, 'RuleUI')
  }

  @Click('btnSetting')
  onSetting(): void {
    this.openDialog(SettingWindow, 'SettingUI')
  }

  private openDialog(Type: WindowClass, resName: string): void {
    this.moduleMediator.openModuleWindow(Type, resName, { showLoading: true })
  }

  @Click('btnLeft')
  onLeft(): void {
    this.showLevelInfo(this.curLevel - 1)
  }

  @Click('btnRight')
  onRight(): void {
    this.showLevelInfo(this.curLevel + 1)
  }

  @Click('btnShop')
  onShop(): void {
    ModuleMgr.openModule(UIDefine.Store)
  }

  @Click('btnBack')
  onBack(): void {
    ModuleMgr.closeModule(UIDefine.VIP)
  }
}
