/*
 * Shows the odds of the draw, which setHelpData has the list work out again on each call.
 */
import { TreasurePopup } from '#modules/StoreTreasurePanel/win/TreasurePopup'
import { OddsList } from '#widgets/features/shop/treasure/OddsList'

export class StoreTreasureHelpWin extends TreasurePopup<OddsList> {
  constructor() {
    super('TreasureHelp', OddsList)
  }

  setHelpData(): void {
    this.content.updateData()
  }
}
