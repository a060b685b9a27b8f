import { ActivityId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { paidByPhase, rebateOf, rebateRecord } from '#widgets/features/offers/rebate'
import { selectPageIfThere } from '#widgets/selectPage'

const sum = (numbers: readonly number[]) => numbers.reduce((total, one) => total + one, 0)

/** Shows the vouchers that the player gets for his payments. The font draws "Y" as the word for yuan. */
export class RmbTicketGetWindow extends DialogWindow {
  private chongzhi!: FuiObject
  private diyongjin!: FuiObject
  private btnGet!: FuiObject

  override onStartUp(): void {
    this.chongzhi.text = `${sum(paidByPhase())}Y`
    this.diyongjin.text = Math.ceil(sum(paidByPhase().map(rebateOf)))
    this.showClaimed()
  }

  /** The figures stay, because the server may count anew as soon as it has paid. */
  private showClaimed(): void {
    selectPageIfThere(this.btnGet.parent, 'claimed', rebateRecord().flag === 1)
  }

  $UPDATE_USER_ACTIVITY_INFO = this.showClaimed

  @Click('btnGet')
  onGet(): void {
    if (rebateRecord().flag !== 1) void this.guarded('claim', () => ActivityHandler.instance.getReward(ActivityId.Rebate))
  }

  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }
}
