/*
 * Shows a dialog with the goods that can be paid for with vouchers. Opening it and the four update
 * handlers all run the same method, which writes the held amount and fills the whole list anew, so
 * no copy of the goods is kept between refreshes.
 */
import { Click } from '#framework/module/bindings'
import { EXCHANGE, RmbTicketItem, vouchersHeld } from '#modules/RmbTicket/RmbTicketItem'
import type { FuiList } from '#platform/ui/FuiList'
import type { ShopRMBTypeData } from '#tables/readers/ShopRMBConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { fillList } from '#widgets/features/offers/fillList'

/** The shop in which the player pays with vouchers instead of real money. */
export class RmbTicketWindow extends DialogWindow {
  protected override opensLobby = false
  private itemList!: FuiList

  protected override initComponents(): void {
    this.registerComponent('TicketItem', RmbTicketItem)
  }

  override onStartUp(): void {
    // A row whose extra_emoney is 0 or missing goes last: 300, 0, 60 become 60, 300, 0.
    const rank = ({ extra_emoney }: ShopRMBTypeData) => extra_emoney || Number.MAX_SAFE_INTEGER
    // filter makes a new array, so sort leaves the table's own dicList in its order.
    const goods = [EXCHANGE, ...ShopRMBConfig.inst.dicList.filter((row) => row.isDiYongJin === 1).sort((a, b) => rank(a) - rank(b))]
    // Rows have a text of this name too.
    this.itemList.parent!.getChild('ticketLab').text = vouchersHeld()
    fillList(this.itemList, 'RmbTicket/TicketItem', goods, (row: RmbTicketItem, one) => row.setData(one))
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
