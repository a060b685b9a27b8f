import { myNoble, showBadge, vipLevels } from '#modules/VIP/noble'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { DialogWindow } from '#widgets/features/items/DialogWindow'

/** Lists the points that each level needs. */
export class RuleWindow extends DialogWindow {
  private lstLevel!: FuiList

  override onStartUp(): void {
    const levels = vipLevels()
    this.getComponent('labScore').text = myNoble().exp
    this.lstLevel.itemRenderer = (index, cell: FuiComponent) => {
      showBadge(cell.getChild('vipIcon'), levels[index].level, true)
      cell.getChild('labScore').text = `${levels[index].levelUpExp}积分`
    }
    this.lstLevel.numItems = levels.length
  }
}
