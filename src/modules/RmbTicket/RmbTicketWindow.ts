import { Click } from '#framework/module/bindings'
import { EXCHANGE, RmbTicketItem, vouchersHeld } from '#modules/RmbTicket/RmbTicketItem'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ShopRMBTypeData } from '#tables/readers/ShopRMBConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** The shop in which the player pays with vouchers instead of real money. */
export class RmbTicketWindow extends DialogWindow {
  private txtBalance!: FuiObject
  private itemList!: FuiList

  protected override initComponents(): void {
    this.registerComponent('TicketItem', RmbTicketItem)
  }

  override onStartUp(): void {
    const rank = ({ extra_emoney }: ShopRMBTypeData) => extra_emoney || Number.MAX_SAFE_INTEGER
    const goods = [EXCHANGE, ...ShopRMBConfig.inst.dicList.filter((row) => row.isDiYongJin === 1).sort((a, b) => rank(a) - rank(b))]
    this.txtBalance.text = vouchersHeld()
    this.itemList.itemRenderer = (index, row: RmbTicketItem) => row.setData(goods[index])
    this.itemList.numItems = goods.length
  }

  $ITEM_DATA_UPDATE = this.onStartUp
  $BUY_MONTH_WEEK_SUCC = this.onStartUp
  $PASS_CHECK_DATA = this.onStartUp
  $UPDATE_USER_ACTIVITY_INFO = this.onStartUp

  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }
}
