/*
 * Shows a double experience card with its stock and its running effect, and uses or buys one on a
 * tap. The window calls setExpData at the start and after each change of items or user data, so
 * every call first stops the old countdown. The card for a number of matches shows the matches
 * left, while the time card ticks once a second until its time is over.
 */
import { DateUtil } from '#common/DateUtil'
import { ItemId, LogId, LogType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { CMD } from '#net/CMD'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { showPicture } from '#widgets/pictures/showPicture'
import { scaleHolder } from '#widgets/scaleHolder'
import { selectPage } from '#widgets/selectPage'

const GOODS = { count: 20_002, time: 20_003 }
/**
 * Above this the number stays at 99 and the page changes to Many: 120 shows 99 with Many, exactly
 * 99 shows Some.
 */
const MAX_SHOWN = 99
/** Between the answer and the next tap that counts. */
const DOUBLE_TAP_MS = 1000

/**
 * The values are page indexes of the controller 'addCtrl', so their order matters.
 */
enum StockPage {
  Some,
  None,
  Many,
}

/**
 * Page indexes of the controller 'expC', in its order.
 */
enum EffectPage {
  CountIdle,
  TimeIdle,
  Running,
}

/** A card of double experience: how many the player has and whether one runs. A tap uses one, or leads to buying one. */
export class SelectModeExpItem extends MyComponent(FuiButton) {
  itemTD: ItemTypeData | null = null
  private iconPos!: FuiComponent
  private txtNum!: FuiTextField
  private txtTime!: FuiTextField
  private entry: SelectModeTypeData | undefined = undefined
  private timer: TimerId | undefined = undefined

  private get isTimeCard(): boolean {
    return this.itemTD?.id === ItemId.DOUBLE_EXP_TIME
  }

  override onConstruct(): void {
    super.onConstruct()
    scaleHolder(this.iconPos, 0.6)
  }

  /**
   * The mode is needed just for its name in the log.
   */
  setModeTD(entry: SelectModeTypeData): void {
    this.entry = entry
  }

  setExpData(itemId: number): void {
    this.itemTD = ItemConfig.inst.getTypeData(itemId)
    if (!this.itemTD) return
    const amount = MVCMgr.itemProxy.getCanItemTotalAmount(itemId)
    selectPage(this, 'addCtrl', amount > MAX_SHOWN ? StockPage.Many : amount > 0 ? StockPage.Some : StockPage.None)
    this.txtNum.text = Math.min(amount, MAX_SHOWN)
    showPicture(this.iconPos, 'itemIcon', this.itemTD.icon)
    // Without this, each update during a running time card would add another timer.
    this.resetData()
    const { douExpCnt, douExpTime } = GlobalValue.userInfo
    if (!this.isTimeCard) this.showEffect(douExpCnt > 0 ? EffectPage.Running : EffectPage.CountIdle, douExpCnt > 0 ? `剩${douExpCnt}场` : '3场')
    else if (!douExpTime) this.showEffect(EffectPage.TimeIdle, '30分钟')
    else if (this.tick()) this.timer = timers.every(() => this.tick(), 1000)
  }

  /**
   * Also called by the window when it closes.
   */
  resetData(): void {
    timers.clear(this.timer)
    this.timer = undefined
  }

  /** false: the time is over. The zero stays until the server clears the card. */
  private tick(): boolean {
    // Rounds down and never goes below 0, so half a second left already counts as over.
    const left = Math.max(0, Math.floor(DateUtil.secondsLeft(GlobalValue.userInfo.douExpTime)))
    this.showEffect(left > 0 ? EffectPage.Running : EffectPage.TimeIdle, DateUtil.formatTime(left))
    if (left === 0) this.resetData()
    return left > 0
  }

  private showEffect(effect: EffectPage, text: string): void {
    selectPage(this, 'expC', effect)
    this.txtTime.text = text
  }

  @Click()
  useOrBuy(): void {
    // While a card is being used, a tap is neither logged nor led to the shop.
    if (!this.itemTD || this.isUnderWay('use')) return
    CMD.instance.operlog(this.isTimeCard ? LogId.Log_2110 : LogId.Log_2109, LogType.OutBattle, [this.entry?.name])
    const card = MVCMgr.itemProxy.getFirstItemByItemId(this.itemTD.id)
    if (card) void this.guarded('use', () => this.use(card))
    else StoreMgr.inst.buyItem(this.isTimeCard ? GOODS.time : GOODS.count)
  }

  /** A double tap uses one card, even if the server has answered in between. */
  private async use(card: ItemInfo): Promise<void> {
    await MVCMgr.itemProxy.useItem(card)
    // Part of the guarded task, so 'use' stays under way for this second as well.
    await this.sleep(DOUBLE_TAP_MS)
  }

  override dispose(): void {
    // Otherwise the timer would go on writing to a disposed row.
    this.resetData()
    super.dispose()
  }
}
