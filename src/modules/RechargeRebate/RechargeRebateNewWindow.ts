import { Click } from '#framework/module/bindings'
import type { FuiObject } from '#platform/ui/FuiObject'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { rebateOf, rebateRecord, rebateRules } from '#widgets/features/offers/rebate'

export interface RechargeRebateParams {
  /** The payment. */
  data?: { price?: number }
}

/** Shown after a payment: the rebate that the player has earned in the current phase. The font draws "Y" as the word for yuan. */
export class RechargeRebateNewWindow extends DialogWindow {
  protected override opensLobby = false
  private costRmb!: FuiObject
  private txtRmb!: FuiObject
  private txtEmoney!: FuiObject

  override onStartUp({ data }: RechargeRebateParams = {}): void {
    const paid = rebateRecord().moneys?.[rebateRules().phase ?? 1] ?? 0
    this.costRmb.text = `${data?.price ?? 0}Y`
    this.txtRmb.text = `${paid}Y`
    this.txtEmoney.text = rebateOf(paid)
  }

  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }
}
