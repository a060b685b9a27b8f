import { DateUtil } from '#common/DateUtil'
import { GlobalValue } from '#common/GlobalValue'
import { MyComponent } from '#framework/module/MyComponent'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { MonthCardTypeData } from '#tables/readers/MonthCardConfig'
import { MonthCardConfig } from '#tables/readers/MonthCardConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { fillList } from '#widgets/features/offers/fillList'
import { RmbPurchase } from '#widgets/features/shop/RmbPurchase'
import type { StoreMonthGiveItem } from '#widgets/features/shop/recharge/StoreMonthGiveItem'
import type { StoreVipCom } from '#widgets/features/shop/recharge/StoreVipCom'
import type { Payment } from '#widgets/features/shop/StoreDefine'

/** Id of the season card's product, and of its row among the cards. */
export const SEASON_CARD = 13
const CARDS_ACTIVITY = 16

/** What both recharge pages have beside their packs: the VIP level and the season card. */
export abstract class RechargePage extends MyComponent(FuiComponent) {
  protected comVip!: StoreVipCom
  protected emoneyMouth!: FuiButton
  protected lstMonthReward!: FuiList
  private giveList!: FuiList
  private txtTotal!: FuiObject
  private txtSheng!: FuiObject
  protected readonly purchase = new RmbPurchase(this)
  protected readonly card = MonthCardConfig.inst.getTypeData(SEASON_CARD) as MonthCardTypeData

  override onConstruct(): void {
    super.onConstruct()
    this.emoneyMouth.title = this.cardPrice
    this.txtTotal.text = this.card.totalRMB
    this.txtSheng.text = this.card.shengRMB
  }

  /** The button's font draws "y" as the word for yuan. */
  protected get cardPrice(): string {
    return `${this.card.RMB}y`
  }

  protected abstract updateSeasonBtn(): void

  updateUserData(): void {
    this.comVip.showUserVip()
    this.updateSeasonBtn()
  }

  setSeasonCard(): void {
    const daily = RewardUtil.analysisBonus(this.card.dayBonus) ?? []
    fillList(this.lstMonthReward, 'commui/ItemBox', daily, (cell: ItemBox, item) => cell.initView(item))
    const gifts = RewardUtil.analysisBonus(ShopRMBConfig.inst.getTypeData(this.card.channel)?.extra_bonus) ?? []
    fillList(this.giveList, `${this.packageItem!.owner.name}/giveItem`, gifts, (cell: StoreMonthGiveItem, item) => cell.setGiveItemData(item))
  }

  protected hasSeasonCard(): boolean {
    return this.getDayByTimeStamp(Reflect.get(GlobalValue.userInfo, this.card.fileName)) > 0
  }

  /** Days until the card expires; the present one counts. */
  private getDayByTimeStamp(expiry?: number): number {
    return expiry ? DateUtil.daysLeft(expiry) : 0
  }

  protected openCards(): void {
    ActivityMgr.openActivity(CARDS_ACTIVITY)
  }

  onPaySucc({ data }: Payment): void {
    if (data?.productID === SEASON_CARD) this.openCards()
  }
}
