/*
 * Shows the player's own points and a list with one row per VIP level, each with its large emblem
 * and the points from `levelUpExp`. Level 0 has no row, because `vipLevels` leaves it out.
 */
import { myNoble, showBadge, vipLevels } from '#modules/VIP/noble'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { fillList } from '#widgets/features/offers/fillList'

/** Lists the points that each level needs. */
export class RuleWindow extends DialogWindow {
  protected override frameOptions = { showClose: true }
  private lstLevel!: FuiList

  override onStartUp(): void {
    this.getComponent('labScore').text = myNoble().exp
    fillList(this.lstLevel, 'VIP/RuleLevelIcon', vipLevels(), (cell: FuiComponent, { level, levelUpExp }) => {
      showBadge(cell.getChild('vipIcon'), level, true)
      cell.getChild('labScore').text = `${levelUpExp}积分`
    })
  }
}
