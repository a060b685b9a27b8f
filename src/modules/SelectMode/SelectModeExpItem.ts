import { DateUtil } from '#common/DateUtil'
import { ItemId, LogId, LogType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { CMD } from '#net/CMD'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const GOODS = { count: 20_002, time: 20_003 }
const MAX_SHOWN = 99

enum StockPage {
  Some,
  None,
  Many,
}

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
  private readonly useRequest = new RequestGuard()

  private get isTimeCard(): boolean {
    return this.itemTD?.id === ItemId.DOUBLE_EXP_TIME
  }

  setModeTD(entry: SelectModeTypeData): void {
    this.entry = entry
  }

  setExpData(itemId: number): void {
    this.itemTD = ItemConfig.inst.getTypeData(itemId)
    if (!this.itemTD) return
    const amount = MVCMgr.itemProxy.getItemTotalAmount(itemId)
    selectPage(this, 'addCtrl', amount > MAX_SHOWN ? StockPage.Many : amount > 0 ? StockPage.Some : StockPage.None)
    this.txtNum.text = Math.min(amount, MAX_SHOWN)
    showPicture(this.iconPos, 'itemIcon', this.itemTD.icon)
    this.resetData()
    const { douExpCnt } = GlobalValue.userInfo
    if (!this.isTimeCard) this.showEffect(douExpCnt > 0 ? EffectPage.Running : EffectPage.CountIdle, douExpCnt > 0 ? `剩${douExpCnt}场` : '3场')
    else if (this.tick()) this.timer = timers.every(() => this.tick(), 1000)
  }

  resetData(): void {
    timers.clear(this.timer)
    this.timer = undefined
  }

  /** false: no card runs, or its time is over. Then the item says again how long a card lasts. */
  private tick(): boolean {
    const left = Math.floor(DateUtil.secondsLeft(GlobalValue.userInfo.douExpTime))
    const isRunning = left > 0
    if (isRunning) this.showEffect(EffectPage.Running, DateUtil.formatTime(left))
    else {
      this.showEffect(EffectPage.TimeIdle, '30分钟')
      this.resetData()
    }
    return isRunning
  }

  private showEffect(effect: EffectPage, text: string): void {
    selectPage(this, 'expC', effect)
    this.txtTime.text = text
  }

  @Click()
  useOrBuy(): void {
    if (!this.itemTD) return
    CMD.instance.operlog(this.isTimeCard ? LogId.Log_2110 : LogId.Log_2109, LogType.OutBattle, [this.entry?.name])
    const card = MVCMgr.itemProxy.getFirstItemByItemId(this.itemTD.id)
    if (card) void this.useRequest.run(() => MVCMgr.itemProxy.useItem(card))
    else StoreMgr.inst.buyItem(this.isTimeCard ? GOODS.time : GOODS.count)
  }

  override dispose(): void {
    this.resetData()
    super.dispose()
  }
}
