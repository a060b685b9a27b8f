/*
 * Sells the blockade and shows the tasks of one line at a time. The controller "btnC" holds the
 * chosen line, and a change of it runs refresh, which fills the tabs and the two task rows from
 * the table. A row's button goes to onState, where actionOf decides anew what the tap means;
 * buying from there and from the page's own button both end in confirmPurchase.
 */
import { DateUtil } from '#common/DateUtil'
import { MoneyType, MultiplePayId } from '#common/define/Enums'
import { Click, Controller } from '#framework/module/bindings'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { payOrOfferMore } from '#models/wallet'
import { TianLuoButton } from '#modules/TianLuoBlockade/child/TianLuoButton'
import { TianLuoTaskItem } from '#modules/TianLuoBlockade/child/TianLuoTaskItem'
import { actionOf, canRewardType, LINES, openTask, TaskAction } from '#modules/TianLuoBlockade/lines'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiObject } from '#platform/ui/FuiObject'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { Activity40TypeData } from '#tables/readers/Activity40Config'
import { Activity40Config } from '#tables/readers/Activity40Config'
import { MultiplePayConfig } from '#tables/readers/MultiplePayConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { CurrencyIcon } from '#widgets/money/CurrencyIcon'
import { selectPage } from '#widgets/selectPage'

const PRICE_ROW = MultiplePayId.blockade
/** The question fits on one line. */
const QUESTION_WIDTH = 720

/**
 * Without a row in the table the price shows as 0.
 */
const price = () => MultiplePayConfig.inst.getTypeData(PRICE_ROW)?.emoney ?? 0

/** The player pays once. Each line of tasks then gives a part of the price back. */
export class TianLuoBlockadeWindow extends ActivityPage<{ time: number }> {
  @Controller('btnC') private linePage!: FuiController
  private btnBuy!: FuiButton
  private txtSendQuan!: FuiObject
  private txtEndTime!: FuiObject
  private item0!: TianLuoTaskItem
  private item1!: TianLuoTaskItem

  private get lineButtons(): TianLuoButton[] {
    return LINES.map((line) => this.getComponent(`btnCashBack${line - 1}`))
  }

  protected override initComponents(): void {
    this.registerComponent('TaskItem', TianLuoTaskItem)
    this.registerComponent('TianLuoButton', TianLuoButton)
  }

  protected override initView(): void {
    super.initView()
    CurrencyIcon.create(this.btnBuy.getChild('currencyBox')).moneyType = MoneyType.emoney
    this.btnBuy.text = price()
    this.txtSendQuan.text = `再送${Activity40Config.inst.sendQuan}券`
    this.txtEndTime.text = `购买时间：截至${DateUtil.millisecondsToDate(this.typeData.endTimeMs, 'M月d日 h:mm')}`
    this.linePage.onChanged(this.refresh, this)
    // The handlers are attached once, while the tasks in the rows change with the line. Each
    // therefore reads the row's task at the moment of the tap, and a row without one does nothing.
    for (const item of [this.item0, this.item1])
      item.getChild('btnState').onClick(() => {
        if (item.task) this.onState(item.task)
      })
  }

  override onStartUp(): void {
    this.linePage.selectedIndex = canRewardType() - 1
    super.onStartUp()
  }

  protected refresh(): void {
    const table = Activity40Config.inst
    const cashBack = table.getCashBackTaskList()
    // The page has room for two tasks. If the line has fewer, the rest are undefined and setData
    // hides their rows.
    const [first, second] = table.getTaskListByType(this.linePage.selectedIndex + 1)
    // A record without a time, or with 0, counts as not bought.
    selectPage(this, 'hasBuySkin', !!this.record.time)
    // Tabs and cash-back tasks are matched by position, so the table's list has to be in the order
    // of the lines.
    for (const [k, button] of this.lineButtons.entries()) button.setData(cashBack[k])
    this.item0.setData(first)
    this.item1.setData(second)
  }

  private onState(task: Activity40TypeData): void {
    // A task that is waiting or done matches none of the branches, so its button has no effect.
    const action = actionOf(task)
    if (action === TaskAction.BUY) this.confirmPurchase(`购买“天罗封锁”可解锁任务\n确认花费${price()}朱玉购买？`)
    else if (action === TaskAction.CLAIM) void this.send('getReward', { id: task.id })
    else if (action === TaskAction.GO) openTask[task.type]?.()
  }

  private confirmPurchase(question: string): void {
    // Only a function so far: the payment is sent after the player has agreed and payOrOfferMore
    // has called it.
    const pay = () => this.guarded('buy', () => PlayerHandler.instance.multiplePay({ id: PRICE_ROW }))
    askSure(question, () => payOrOfferMore('emoney', price(), pay)).setWidth(QUESTION_WIDTH)
  }

  @Click('btnBuy')
  onClickBuy(): void {
    this.confirmPurchase(`确认花费${price()}朱玉购买“天罗封锁”解锁任务？`)
  }

  @Click('btnVideo')
  onCliclkVideo(): void {
    Toasts.show('播放“天罗封锁”的对应视频')
  }
}
