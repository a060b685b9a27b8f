/*
 * Shows the prizes that can be had for stones. setTreasureExchData fills the window and can
 * preselect a prize by its id; updateExch then follows the notifications, refreshing the player's
 * belongings while the entries stay in their order.
 */
import { MainNotes } from '#common/define/MainNotes'
import { TreasurePopup } from '#modules/StoreTreasurePanel/win/TreasurePopup'
import { TreasureExchangeConfig } from '#tables/readers/TreasureExchangeConfig'
import { StoneExchange, sortedForExchange } from '#widgets/features/shop/treasure/StoneExchange'

export class StoreTreasureExchWin extends TreasurePopup<StoneExchange> {
  override adaptScreen = true
  /** Sorted only once, so that a prize keeps its place after a purchase. */
  private readonly entries = sortedForExchange([...TreasureExchangeConfig.inst.dicList, null])

  constructor() {
    super('TreasureExchange', StoneExchange)
    this.content.close = () => this.hide()
  }

  setTreasureExchData(record?: { id?: number }): void {
    this.updateAdapt()
    this.content.showEntries(this.entries, record?.id)
  }

  updateExch(notification: string): void {
    this.content.updateBelongings()
    // A new or changed role can alter the state of the selected prize, so its selection is made
    // again.
    if (notification === MainNotes.ROLE_DATA_ADD || notification === MainNotes.ROLE_DATA_UPDATE) this.content.selectAgain()
  }
}
