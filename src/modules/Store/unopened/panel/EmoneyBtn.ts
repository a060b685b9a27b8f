/*
 * Shows one row of the price table on a button: the amount with the currency's name, the bonus and
 * the price.
 */
import { MoneyName } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ShopRMBTypeData } from '#tables/readers/ShopRMBConfig'
import { selectPageIfThere } from '#widgets/selectPage'

/** A pack of the paid currency. */
export class EmoneyBtn extends MyComponent(FuiButton) {
  private txtSend!: FuiObject
  private txtMoney!: FuiObject

  /**
   * A row without a bonus counts as 0, which turns the `extra` page off; a bonus of 5 would turn
   * it on.
   */
  setData({ emoney, extra_emoney = 0, price }: ShopRMBTypeData): void {
    this.txtSend.text = extra_emoney
    selectPageIfThere(this, 'extra', extra_emoney > 0)
    this.txtMoney.text = `${emoney}${MoneyName.emoney}`
    this.title = String(price)
  }
}
