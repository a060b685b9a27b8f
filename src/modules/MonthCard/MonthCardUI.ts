import { FlowViewInMode, LogId, RoleType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { Click, Controller } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { MonthRewardItem } from '#modules/MonthCard/MonthRewardItem'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Tagged } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { MonthAndWeekCardHandler } from '#session/handlers/MonthAndWeekCardHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { MonthCardTypeData } from '#tables/readers/MonthCardConfig'
import { MonthCardConfig, RewardCard } from '#tables/readers/MonthCardConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { fillList } from '#widgets/features/offers/fillList'
import type { CardState } from '#widgets/features/offers/monthCardState'
import { monthCardState } from '#widgets/features/offers/monthCardState'
import { BuyType, RmbPurchase } from '#widgets/features/shop/RmbPurchase'
import type { StoreMonthGiveItem } from '#widgets/features/shop/recharge/StoreMonthGiveItem'
import { FlowView } from '#widgets/frames/FlowView'

/** By card: what is logged for buying and for renewing it. */
const LOGS: Record<number, [buy: LogId, renew: LogId]> = {
  [RewardCard.Week]: [LogId.Log_3710, LogId.Log_3724],
  [RewardCard.Month]: [LogId.Log_3711, LogId.Log_3725],
  [RewardCard.Season]: [LogId.Log_3723, LogId.Log_3726],
}

const highlight = (words: string | number) => StringUtil.toUbbHEX(words, '#FFFF00')

/** Pages of "btnC". */
export enum CardPage {
  Buy,
  Claim,
  Renew,
}

/** The button that a card offers, and the line above it. It can be renewed while less than one card's rewards are left. */
export function offerOf(
  { name, day, totalRMB, shengRMB }: Pick<MonthCardTypeData, 'name' | 'day' | 'totalRMB' | 'shengRMB'>,
  { daysLeft, claimsLeft, isClaimedToday }: CardState,
): { page: CardPage; tip: string | Tagged } {
  if (daysLeft <= 0) return { page: CardPage.Buy, tip: tagged`总价值${totalRMB}元 ${highlight(`省${shengRMB}元`)}` }
  if (claimsLeft <= 0) return { page: CardPage.Renew, tip: `${name}福利已领完` }
  const left = tagged`还可领取${highlight(claimsLeft)}天`
  if (!isClaimedToday) return { page: CardPage.Claim, tip: left }
  return { page: claimsLeft < day ? CardPage.Renew : CardPage.Claim, tip: tagged`今日已领取,${left}` }
}

/** One card: what it gives, and buying, claiming or renewing it. */
export class MonthCardUI extends MyFuiComponent {
  private btnBuy!: FuiButton
  private btnGet!: FuiButton
  private txtBackEmoney!: FuiObject
  private txtTips!: FuiObject
  private lstReward!: FuiList
  private giveList!: FuiList
  private flowCom?: FuiComponent
  @Controller('btnC') private btnC!: FuiController

  private readonly purchase = new RmbPurchase(this)
  declare private card: MonthCardTypeData
  private flow: FlowView | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    if (this.giveList.scrollPane) this.giveList.scrollPane.touchEnabled = false
  }

  setDayRewardData(channel: number): void {
    const card = MonthCardConfig.inst.getTypeData(channel)
    this.visible = card !== null
    if (!card) return
    this.card = card
    const gifts = RewardUtil.analysisBonus(ShopRMBConfig.inst.getTypeData(channel)?.extra_bonus) ?? []
    const rewards = RewardUtil.analysisBonus(card.dayBonus) ?? []
    this.btnBuy.title = String(card.RMB)
    this.txtBackEmoney.text = card.emoney
    fillList(this.giveList, 'MonthCard/giveItem', gifts, (row: StoreMonthGiveItem, gift) => row.setGiveItemData(gift))
    fillList(this.lstReward, 'MonthCard/RewardItem', rewards, (row: MonthRewardItem, reward) => row.setRewardItemData(reward))
    this.lstReward.columnGap = this.lstReward.numItems <= 2 ? 35 : this.lstReward.numItems === 3 ? 20 : 7
    if (!card.flow || !this.flowCom) return
    this.flow ??= FlowView.create(this.flowCom)
    this.flow.setFlowViewData(card.flow, FlowViewInMode.decorate, RoleType.HUMAN)
  }

  updateData(): void {
    if (!this.visible) return
    const state = monthCardState(this.card)
    const { page, tip } = offerOf(this.card, state)
    this.btnC.selectedIndex = page
    this.txtTips.text = tip
    this.btnGet.enabled = !state.isClaimedToday
  }

  @Click('btnBuy')
  @Click('btnRenewal')
  onBuy(): void {
    if (!this.purchase.acceptTap()) return
    const { channel } = this.card
    const renews = this.btnC.selectedIndex === CardPage.Renew
    CMD.instance.operlog(LOGS[channel][Number(renews)])
    this.purchase.order(channel, renews ? BuyType.RENEW : BuyType.BUY)
  }

  @Click('btnGet')
  onGet(): void {
    const { channel } = this.card
    void this.guarded(`claim ${channel}`, () => new Promise((answered) => MonthAndWeekCardHandler.instance.cmdGetReward(channel, answered)))
  }
}
