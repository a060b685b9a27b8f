import { BundleDefine, FixType, LogId, LogType, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Debounce } from '#framework/ui/Debounce'
import { isStillPaying } from '#models/wallet'
import type { DropCell } from '#modules/BuyGiftBag/DropCell'
import { UiCommItem } from '#modules/BuyGiftBag/UiCommItem'
import { UiEquipsListItem } from '#modules/BuyGiftBag/UiEquipsListItem'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { DropConfig } from '#tables/readers/DropConfig'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { PriceCom } from '#widgets/money/PriceCom'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface GiftBagOpenParams {
  /** The `GoodsType`, which chooses the window. */
  type: number
  shopID: number
  /** The group of two rows that offer the bag: one at a time, and several at once. */
  subID?: number
}

/** A second tap on either button within this time buys nothing. */
const TAP_PAUSE_MS = 1000

/** A bag of random drops and its two prices. A tap buys at once. */
export abstract class BaseGiftBagWindow extends MyModuleWindow {
  override adaptScreen = true
  protected goodsIcon!: FuiComponent
  private btnBuyOne!: FuiButton
  private btnBuySome!: FuiButton
  private itemList!: FuiList
  private txtBag?: FuiObject
  /** Empty when the bag isn't sold. */
  private options: readonly ShopTypeData[] = []
  private drops: readonly ItemTypeData[] = []
  private readonly taps = new Debounce(TAP_PAUSE_MS)

  /** The field of the main row that tells whom the bag is for. */
  protected readonly ownerKey: 'roleID' | 'roleType' = 'roleType'
  protected abstract showOption(button: FuiButton, option: ShopTypeData, tickets: number): void

  protected override initComponents(): void {
    this.registerComponent('EquipsListItem', UiEquipsListItem)
    this.registerComponent('CommItem', UiCommItem)
    this.registerComponent('PriceCom', PriceCom)
  }

  protected override initView(): void {
    super.initView()
    for (const button of this.buyButtons) button.getChild<PriceCom>('priceCom').setIconScale(0.75, 0.75)
    this.itemList.setVirtual()
    this.itemList.itemRenderer = (index, cell) => this.onRenderItem(index, cell)
  }

  private get buyButtons(): FuiButton[] {
    return [this.btnBuyOne, this.btnBuySome]
  }

  override onStartUp(params: GiftBagOpenParams): void {
    this.setData(params)
  }

  private setData({ shopID, subID }: GiftBagOpenParams): void {
    const mainRow = ShopConfig.inst.getTypeData(subID || shopID)
    const options = subID ? ShopConfig.inst.getGoodsBySubID(subID) : []
    const configError = mainRow && this.findConfigError(mainRow, options)
    if (configError) Log.e(UIDefine.BuyGiftBag, `礼包${mainRow.shopID}${configError}`)
    const bag = configError ? null : mainRow
    this.options = bag ? options.slice(0, 2) : []
    this.drops = bag ? DropConfig.inst.getItemsByIDList(bag.bonus.dropIDList) : []
    this.itemList.scrollPane?.scrollToTop()
    this.itemList.numItems = this.drops.length
    for (const button of this.buyButtons) button.visible = !!bag
    if (bag) this.showBag(bag)
    this.showOptions()
  }

  private findConfigError(mainRow: ShopTypeData, options: readonly ShopTypeData[]): string {
    if (options.length < 2) return '没有配置多种价格,请策划检查配置表'
    if (!mainRow.bonus?.dropIDList) return '没有配置dropIDList,请策划检查配置表'
    return mainRow[this.ownerKey] ? '' : `mise没有配置${this.ownerKey},请策划检查配置表`
  }

  protected showBag(mainRow: ShopTypeData): void {
    selectPage(this, 'ctrlType', this.campOf(mainRow) === RoleType.HUMAN ? 1 : 2)
    if (this.txtBag) this.txtBag.text = mainRow.name
    if (!this.goodsIcon.visible) return
    showPicture(this.goodsIcon, BundleDefine.SHOP_ICON, mainRow.icon).setFixed(FixType.FIX_HEIGHT)
  }

  protected campOf(mainRow: ShopTypeData): RoleType | undefined {
    return mainRow.roleType
  }

  /** Draws the buttons. When a ticket would pay, the button shows it in place of the price. */
  private showOptions(): void {
    for (const [index, option] of this.options.entries()) {
      const button = this.buyButtons[index]
      const tickets = option.disItemID ? MVCMgr.itemProxy.getCanItemTotalAmount(option.disItemID) : 0
      this.showOption(button, option, tickets)
      selectPageIfThere(button, 'quan', tickets > 0)
    }
  }

  $ITEM_DATA_UPDATE(): void {
    this.showOptions()
  }

  private onRenderItem(index: number, cell: DropCell): void {
    cell.setData(this.drops[index])
  }

  @Click('btnBuyOne')
  onBuyOne(): void {
    this.buy(this.options[0], LogId.Log_3411)
  }

  @Click('btnBuySome')
  onBuySome(): void {
    this.buy(this.options[1], LogId.Log_3412)
  }

  private buy({ shopID, showCurrencyType }: ShopTypeData, logId: LogId): void {
    if (!this.taps.accepts()) {
      Log.d(UIDefine.BuyGiftBag, '点击过快')
      return
    }
    if (isStillPaying()) return
    void this.guarded(`buy ${shopID}`, async () => {
      CMD.instance.operlog(logId, LogType.OutBattle, [shopID])
      const reply = await new Promise<Reply>((answered) => CMD.instance.shopBuy(shopID, 1, showCurrencyType, answered))
      StoreMgr.inst.handleBuyRes(reply, showCurrencyType)
    })
  }

  @Click('btnClose')
  @Click('bgCom')
  onClickClose(): void {
    ModuleMgr.closeModule(UIDefine.BuyGiftBag)
  }
}
