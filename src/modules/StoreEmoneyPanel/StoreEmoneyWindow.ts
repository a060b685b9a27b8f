/*
 * Hosts the recharge page as a tab of the shop. Start-up fills in the user's data and the season
 * card; afterwards user updates refresh the data, and successful payments are handed to the page.
 */
import { EmoneyPage } from '#modules/StoreEmoneyPanel/EmoneyPage'
import { StoreEmoneyItem } from '#modules/StoreEmoneyPanel/StoreEmoneyItem'
import { StoreMonthGiveItem } from '#widgets/features/shop/recharge/StoreMonthGiveItem'
import { StoreVipCom } from '#widgets/features/shop/recharge/StoreVipCom'
import type { Payment } from '#widgets/features/shop/StoreDefine'
import { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'

export class StoreEmoneyWindow extends StoreTabWindow<EmoneyPage> {
  protected override initComponents(): void {
    this.registerComponent('MainUI', EmoneyPage)
    // EmoneyPage calls setEmoneyItem on the cells of its list, so they must be created as this
    // class.
    this.registerComponent('EmoneyItem', StoreEmoneyItem)
    this.registerComponent('vipCom', StoreVipCom)
    this.registerComponent('giveItem', StoreMonthGiveItem)
  }

  override onStartUp(): void {
    this.page.updateUserData()
    this.page.setSeasonCard()
  }

  $USER_DATA_UPDATE(): void {
    this.page.updateUserData()
  }

  $PAY_SUCC(payment: Payment): void {
    this.page.onPaySucc(payment)
  }
}
