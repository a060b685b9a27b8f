/*
 * Gives the recharge pages their common part: VIP display, season card with its rewards, and the
 * step to the card screen once the card is paid for. The card's table row is the source for price,
 * totals, daily rewards, gifts and the name of the user field that holds its expiry. Subclasses
 * decide in updateSeasonBtn how the button looks.
 */
import { DateUtil } from '#common/DateUtil'
import { ActivityId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { MonthCardTypeData } from '#tables/readers/MonthCardConfig'
import { MonthCardConfig, RewardCard } from '#tables/readers/MonthCardConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { fillList } from '#widgets/features/offers/fillList'
import { RmbPurchase } from '#widgets/features/shop/RmbPurchase'
import type { StoreMonthGiveItem } from '#widgets/features/shop/recharge/StoreMonthGiveItem'
import type { StoreVipCom } from '#widgets/features/shop/recharge/StoreVipCom'
import type { Payment } from '#widgets/features/shop/StoreDefine'

/** What both recharge pages have beside their packs: the VIP level and the season card. */
export abstract class RechargePage extends MyFuiComponent {
  protected comVip!: StoreVipCom
  protected emoneyMouth!: FuiButton
  protected lstMonthReward!: FuiList
  private giveList!: FuiList
  private txtTotal!: FuiObject
  private txtSheng!: FuiObject
  protected readonly purchase = new RmbPurchase(this)
  /**
   * The table must have a row for the season card: onConstruct reads its price at once and would
   * throw without it.
   */
  protected readonly card = MonthCardConfig.inst.getTypeData(RewardCard.Season) as MonthCardTypeData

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

  /**
   * For changes of the user's data. The reward lists depend on the tables alone, so setSeasonCard
   * fills them separately.
   */
  updateUserData(): void {
    this.comVip.showUserVip()
    this.updateSeasonBtn()
  }

  setSeasonCard(): void {
    const daily = RewardUtil.analysisBonus(this.card.dayBonus) ?? []
    fillList(this.lstMonthReward, 'commui/ItemBox', daily, (cell: ItemBox, item) => cell.initView(item))
    // The gifts stand in the payment table, in the row of the card's channel. A missing row or
    // bonus gives an empty list.
    const gifts = RewardUtil.analysisBonus(ShopRMBConfig.inst.getTypeData(this.card.channel)?.extra_bonus) ?? []
    // The cell comes from the page's own package, so each package with such a page needs an item
    // named "giveItem".
    fillList(this.giveList, `${this.packageItem!.owner.name}/giveItem`, gifts, (cell: StoreMonthGiveItem, item) => cell.setGiveItemData(item))
  }

  protected hasSeasonCard(): boolean {
    // The card's row names the user field to read. A missing or zero expiry counts as 0 days,
    // which means no card.
    return this.getDayByTimeStamp(Reflect.get(GlobalValue.userInfo, this.card.fileName)) > 0
  }

  /** Days until the card expires; the present one counts. */
  private getDayByTimeStamp(expiry?: number): number {
    return expiry ? DateUtil.daysLeft(expiry) : 0
  }

  protected openCards(): void {
    ActivityMgr.openActivity(ActivityId.Cards)
  }

  onPaySucc({ data }: Payment): void {
    // Payments for other products, or without data, are ignored here.
    if (data?.productID === RewardCard.Season) this.openCards()
  }
}
