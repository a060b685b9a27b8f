/*
 * Sells periods of weekend gifts and lets the player claim the daily gifts and the purchase
 * bonuses. The record holds parallel arrays with an entry for each period; refresh turns them into
 * button states and, through weekendCards, into the cards of the list. A card's callback sends its
 * gift and period back to the server. Scrolling updates the arrows and sends a notification for
 * the finger, whose place is the first waiting card in view. The count of waiting gifts is read at
 * start-up before the base class runs, because refresh compares against it.
 */
import { DateUtil } from '#common/DateUtil'
import { LogId, MoneyName } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { FingerState } from '#framework/module/FingerTips'
import { fingerSpot } from '#framework/module/fingerSpot'
import { Toasts } from '#framework/ui/Toasts'
import { Activity19DayItem } from '#modules/Activity19/child/Activity19DayItem'
import type { Weekends } from '#modules/Activity19/weekendCards'
import { weekendCards } from '#modules/Activity19/weekendCards'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Vec2 } from '#platform/util/geometry'
import type { ActivityOper } from '#session/handlers/ActivityHandler'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import { RmbPurchase } from '#widgets/features/shop/RmbPurchase'
import { selectPage } from '#widgets/selectPage'

const PRODUCT_ID = 11
const ICON_ID = 5

/** Stands for the first card with a gift that waits, because the list reuses its cards. */
const GIFT_FINGER_KEY = 'waitingGift'

/** Some packages write the sum several times on a button, for its different looks. */
function writeSum(button: FuiComponent, sum: number | string): void {
  button.text = sum
  for (const copy of [button.findChild('title2'), button.findChild('title3')]) if (copy) copy.text = sum
}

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
  /**
   * Periods at the last refresh, undefined before the first one. The arrow's animation plays only
   * when the number grows beyond both this and 1: going from 1 to 2 starts it, while going from 0
   * to 1, or opening the page with 2 already bought, doesn't.
   */
  private periodsShown: number | undefined = undefined
  /** How many gifts waited when the page was opened; 0 once that has changed, because then all that wait count as new. */
  private seenCount = 0

  protected override initComponents(): void {
    this.registerComponent('lstItem', Activity19DayItem)
  }

  protected override initView(): void {
    super.initView()
    const { payBonus, weekBonus } = this.args
    writeSum(this.btnBuy, ShopRMBConfig.inst.getTypeData(PRODUCT_ID)?.price ?? '')
    // The purchase bonus is the starting value of the sum: a bonus of 100 with days of 20, 20 and
    // 30 shows 170.
    this.labGold1.text = weekBonus.reduce((sum, { money }) => sum + money, payBonus.money).toLocaleString('en-US')
    this.labGold2.text = payBonus.money
    // An item already set in the package is kept; the registered card is the fallback.
    this.lstList.defaultItem ||= FuiPackage.itemUrl(this.contentPkgName, 'lstItem')
    this.lstList.on(FuiEvents.SCROLL, () => {
      this.showArrows()
      MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_UPDATE_FINGER)
    })
  }

  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3705)
    CMD.instance.staticsIcon(ICON_ID)
    this.request('openUi')
    this.seenCount = MVCMgr.activityProxy.getWeekEndGiftCount()
    super.onStartUp()
    // Once a second period exists and the first is fully claimed, the list opens at the second
    // one. Its first card has the index weekBonus.length, for example 4 when a period has 4 gifts.
    const isFirstPeriodOver = (this.record.reward?.length ?? 0) > 1 && this.hasClaimedFirstPeriod
    this.lstList.scrollToView(isFirstPeriodOver ? this.args.weekBonus.length : 0, false, true)
  }

  /**
   * Each gift has a bit in the period's number, so all claimed means 2 ** n - 1: with 4 gifts that
   * is 15, and 7 still lacks the last one. A missing entry counts as 0.
   */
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
    // The first two purchases aren't held back here. From two periods on, the button waits until
    // the start of the newest one has come.
    this.btnBuy.enabled = time.length < 2 || DateUtil.secondsLeft(time.at(-1)![0]) <= 0
    this.btnGet.enabled = waiting > 0
    // Shows the total of all waiting bonuses, or a single bonus when none waits: at 60 each, two
    // waiting give 120 and none gives 60.
    writeSum(this.btnGet, this.args.payBonus.money * Math.max(1, waiting))
    selectPage(this.btnGet, 'get', time.length > 0 && !waiting)
    pointAt(this.btnGet, waiting > 0)
    // Once reset, it stays 0 until onStartUp reads the count anew.
    if (MVCMgr.activityProxy.getWeekEndGiftCount() !== this.seenCount) this.seenCount = 0
    this.saveSeen({ oldCount: this.seenCount })
  }

  private showCards(): void {
    const { weekBonus } = this.args
    const cards = weekendCards(this.record, weekBonus.length, ServerTime.instance.getServerDate())
    // The renderer closes over the cards of this refresh, so it is replaced together with them.
    // The server counts from 1: the first gift of the second period goes out as index 1, idx 2.
    this.lstList.itemRenderer = (index, item: Activity19DayItem) => {
      const { gift, period } = cards[index]
      item.show(cards[index], weekBonus[gift].money, () => this.claimGift('getweekReward', { index: gift + 1, idx: period + 1 }))
    }
    this.lstList.numItems = cards.length
    // The arrows depend on the content's width, which new cards can change, so they are measured
    // after a delay instead of at once.
    this.scheduleOnce(this.showArrows, 100, this)
    const waits = cards.some(({ state }) => state === 'claimable')
    pointAt(GIFT_FINGER_KEY, waits, { container: this.lstList.parent!, getPos: (_key, out) => this.placeFinger(out) })
  }

  /** At the first card in view whose gift waits. */
  private placeFinger(out: Vec2): FingerState {
    // A closed page reports the finger as gone; an open page that just has no waiting card in view
    // reports it as hidden.
    if (this.isDisposed || !this.onStage) return FingerState.GONE
    const list = this.lstList
    // An enabled button marks a waiting gift, because Activity19DayItem enables it in the
    // claimable state alone.
    for (const { btnGet } of (list.children as Activity19DayItem[]).filter((card) => card.btnGet.enabled)) {
      const { x, y } = fingerSpot(btnGet)
      btnGet.localToGlobal(x, y, out)
      // The spot is global, as the finger needs it in out, and is converted back here just to
      // compare it with the list's visible width.
      const place = list.globalToLocal(out.x, out.y)
      if (place.x >= 0 && place.x <= list.width) return FingerState.SHOWN
    }
    return FingerState.HIDDEN
  }

  private showArrows(): void {
    // The list must have a scroll pane. With content of 900 in a list of 300, the right arrow
    // shows until posX reaches 600, and the left one from the first step away from 0.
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
    // The first purchase and later ones have different log ids. The tap is logged even if a check
    // below then stops the order.
    CMD.instance.operlog(time.length > 0 ? LogId.Log_3727 : LogId.Log_3715)
    if (reward.length > 1 && (!this.hasClaimedFirstPeriod || flag[0] === 1)) Toasts.show(`你当前还有${MoneyName.money}未领取，请先领取${MoneyName.money}`)
    else if (!this.showIfExpired()) this.purchase.order(PRODUCT_ID)
  }

  @Click('btnLeft')
  onLeft(): void {
    this.lstList.scrollPane?.scrollLeft(this.scrollSteps, true)
  }

  @Click('btnRight')
  onRight(): void {
    // Ends the animation that refresh may have started to point at a new period.
    this.comContainer.getTransition('t0').stop()
    this.lstList.scrollPane?.scrollRight(this.scrollSteps, true)
  }

  /** The shorter the list, the farther an arrow goes. */
  private get scrollSteps(): number {
    // A list 300 wide goes 25 steps with content of 1200, and 50 steps with content of 600.
    return (100 * this.lstList.width) / this.lstList.scrollPane!.contentWidth
  }
}
