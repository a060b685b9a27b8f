import { DateUtil } from '#common/DateUtil'
import { LogId, MoneyName } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import { Activity19DayItem } from '#modules/Activity19/child/Activity19DayItem'
import type { Weekends } from '#modules/Activity19/weekendCards'
import { weekendCards } from '#modules/Activity19/weekendCards'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ActivityOper } from '#session/handlers/ActivityHandler'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import { RmbPurchase } from '#widgets/features/shop/RmbPurchase'
import { selectPage } from '#widgets/selectPage'

const PRODUCT_ID = 11
const ICON_ID = 5

/** A gift for real money: a bonus at once, and one on each of the next weekend days. */
export class Activity19Window extends ActivityPage<Weekends, { weekBonus: { money: number }[]; payBonus: { money: number } }> {
  private lstList!: FuiList
  private btnLeft!: FuiObject
  private btnRight!: FuiObject
  private comContainer!: FuiComponent
  private btnBuy!: FuiComponent
  private btnGet!: FuiComponent
  private labGold1!: FuiObject
  private labGold2!: FuiObject
  private readonly purchase = new RmbPurchase(this)
  private periodsShown: number | undefined = undefined

  protected override initComponents(): void {
    this.registerComponent('lstItem', Activity19DayItem)
  }

  protected override initView(): void {
    super.initView()
    const { payBonus, weekBonus } = this.args
    this.btnBuy.text = ShopRMBConfig.inst.getTypeData(PRODUCT_ID)?.price ?? ''
    this.labGold1.text = weekBonus.reduce((sum, { money }) => sum + money, payBonus.money).toLocaleString('en-US')
    this.labGold2.text = payBonus.money
    this.lstList.on(FuiEvents.SCROLL, () => this.showArrows())
  }

  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3705)
    CMD.instance.staticsIcon(ICON_ID)
    this.request('openUi')
    super.onStartUp()
    const isFirstPeriodOver = (this.record.reward?.length ?? 0) > 1 && this.hasClaimedFirstPeriod
    this.lstList.scrollToView(isFirstPeriodOver ? this.args.weekBonus.length : 0, false, true)
  }

  private get hasClaimedFirstPeriod(): boolean {
    return (this.record.reward?.[0] ?? 0) >= 2 ** this.args.weekBonus.length - 1
  }

  protected refresh(): void {
    const { time = [], flag = [] } = this.record
    const waiting = flag.filter(Boolean).length
    this.showCards()
    // The arrow points at a period that was just added.
    if (time.length > Math.max(1, this.periodsShown ?? time.length)) this.comContainer.getTransition('t0').play(null, -1)
    this.periodsShown = time.length
    selectPage(this.btnBuy, 'type', time.length > 0)
    this.btnBuy.enabled = time.length < 2 || DateUtil.secondsLeft(time.at(-1)![0]) <= 0
    this.btnGet.enabled = waiting > 0
    this.btnGet.text = this.args.payBonus.money * Math.max(1, waiting)
    selectPage(this.btnGet, 'get', time.length > 0 && !waiting)
    pointAt(this.btnGet, waiting > 0)
    this.saveSeen({ oldCount: MVCMgr.activityProxy.getWeekEndGiftCount() })
  }

  private showCards(): void {
    const { weekBonus } = this.args
    const cards = weekendCards(this.record, weekBonus.length, ServerTime.instance.getServerDate())
    this.lstList.itemRenderer = (index, item: Activity19DayItem) => {
      const { gift, period } = cards[index]
      item.show(cards[index], weekBonus[gift].money, () => this.claimGift('getweekReward', { index: gift + 1, idx: period + 1 }))
    }
    this.lstList.numItems = cards.length
    this.scheduleOnce(this.showArrows, 100, this)
  }

  private showArrows(): void {
    const { posX, contentWidth } = this.lstList.scrollPane!
    this.btnLeft.visible = posX > 0
    this.btnRight.visible = contentWidth - posX > this.lstList.width
  }

  private claimGift(oper: ActivityOper, extra?: object): Promise<boolean> {
    CMD.instance.operlog(LogId.Log_3716)
    return this.send(oper, extra)
  }

  @Click('btnGet')
  onGet(): void {
    this.claimGift('getReward')
  }

  /** A third period can only be bought when the first has given all its gifts. */
  @Click('btnBuy')
  onBuy(): void {
    if (!this.purchase.acceptTap()) return
    const { time = [], reward = [], flag = [] } = this.record
    CMD.instance.operlog(time.length > 0 ? LogId.Log_3727 : LogId.Log_3715)
    if (reward.length > 1 && (!this.hasClaimedFirstPeriod || flag[0] === 1)) Toasts.show(`你当前还有${MoneyName.money}未领取，请先领取${MoneyName.money}`)
    else this.purchase.order(PRODUCT_ID)
  }

  @Click('btnLeft')
  onLeft(): void {
    this.lstList.scrollPane?.scrollLeft(this.stepsOfOneView, true)
  }

  @Click('btnRight')
  onRight(): void {
    this.comContainer.getTransition('t0').stop()
    this.lstList.scrollPane?.scrollRight(this.stepsOfOneView, true)
  }

  private get stepsOfOneView(): number {
    return this.lstList.width / this.lstList.scrollPane!.scrollStep
  }
}
