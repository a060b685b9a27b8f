import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiGroup } from '#platform/ui/FuiGroup'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { TreasureConfig } from '#tables/readers/TreasureConfig'
import { oddsOf, treasure } from '#widgets/features/shop/treasure/treasureRules'

/** The content of the window that shows the chance of every prize. */
export class OddsList extends FuiComponent {
  private readonly rows: FuiComponent[] = []

  /** Called at every showing, because the chances change with the player's luck. */
  updateData(): void {
    const container = this.getChild<FuiComponent>('comContainer')
    const group = container.getChild<FuiGroup>('grpRate')
    // The first row is only a template.
    container.findChild('comRate')?.dispose()
    for (const row of this.rows.splice(0)) row.dispose()
    const prizes = TreasureConfig.inst.getList()
    const odds = oddsOf(prizes, treasure().luckyValue)
    for (const [index, { name }] of prizes.entries()) {
      const row = container.addChild(FuiPackage.create(this.packageItem!.owner.name, 'TreasureHelpRate') as FuiComponent)
      row.getChild('txtName').text = name
      row.getChild('txtRate').text = odds[index]
      row.setPosition(group.x, group.y)
      row.group = group
      this.rows.push(row)
    }
    group.ensureSize()
    container.scrollPane?.scrollToTop()
  }
}
