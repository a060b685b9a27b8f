/*
 * Writes the parts of a battle's experience into text fields, 0 for a missing one, and picks the
 * page that fits the bonuses.
 */
import type { SettlementDrops } from '#common/define/settlement'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'

/** Lists where a battle's experience has come from. */
export class ExpDetail extends FuiComponent {
  setData({ winExp = 0, douCntExp = 0, douTimeExp = 0 }: SettlementDrops): void {
    this.getChild('txtWinExp').text = `+${winExp}`
    this.getChild('txtDouCntExp').text = `+${douCntExp}`
    this.getChild('txtDouTimeExp').text = `+${douTimeExp}`
    // Page 1 stands for `douCntExp` alone, 2 for `douTimeExp` alone, 3 for both.
    selectPage(this, 'additionType', (douCntExp ? 1 : 0) + (douTimeExp ? 2 : 0))
  }
}
