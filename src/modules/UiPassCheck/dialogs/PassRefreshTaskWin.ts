/*
 * Asks for confirmation, takes the price and then runs the caller's action. setRefreshData must be
 * called for each question, because it stores the price and the action that onRefresh uses later.
 * Cancelling runs neither.
 */
import { MoneyName } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { payOrOfferMore } from '#models/wallet'
import { PassDialog } from '#modules/UiPassCheck/dialogs/PassDialog'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { tagged } from '#platform/ui/text/Tagged'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { selectPage } from '#widgets/selectPage'

const gold = (figure: number) => tagged`[color=#FFB300]${figure}[/color]`
const WEEKLY = tagged`\n(每周任务共刷新${gold(8)}次)`

/** Asks before a task is replaced by another one. */
export class PassRefreshTaskWin extends PassDialog {
  protected override frameOptions = { title: '提示', showClose: true }
  private txtContent!: FuiObject
  private txtCount!: FuiObject
  private btnRefresh!: FuiButton
  private price = 0
  private onConfirm = () => {}

  setRefreshData(onConfirm: () => void): void {
    const { pass, season } = PassCheckModel.inst
    const used = pass.refreshCnt
    // The number of refreshes already used is the index: after 2 of them the third cost applies.
    // Past the end of the list, or without a season, the price is 0.
    this.price = season?.refreshWeekTaskCost[used] ?? 0
    this.onConfirm = onConfirm
    this.txtCount.text = tagged`剩余${gold((season?.refreshCntMax ?? 0) - used)}次`
    // The wording depends on the count and not on the price: the first refresh is asked about
    // without naming a cost.
    this.txtContent.text = tagged`${used > 0 ? tagged`确认花费${gold(this.price)}${MoneyName.smoney}刷新该任务吗?` : '确认刷新该任务吗?'}${WEEKLY}`
    this.btnRefresh.text = this.price
    selectPage(this.btnRefresh, 'c1', used > 0)
  }

  @Click('btnRefresh')
  onRefresh(): void {
    payOrOfferMore('smoney', this.price, () => {
      this.onConfirm()
      this.hideNow()
    })
  }

  @Click('btnCancel')
  onCancel(): void {
    this.hideNow()
  }
}
