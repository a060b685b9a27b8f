import { FuiUtil } from '#framework/ui/FuiUtil'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiGroup } from '#platform/ui/FuiGroup'
import { TreasureConfig } from '#tables/readers/TreasureConfig'
import { oddsOf, treasure } from '#widgets/features/shop/treasure/treasureRules'

/** The content of the window that tells every prize's chance. */
export class OddsList extends FuiComponent {
  /** Worked out at every showing, for the chances move with the player's luck. */
  updateData(): void {
    const container = this.getChild<FuiComponent>('comContainer')
    const group = container.getChild<FuiGroup>('grpRate')
    // Removes the old rows; the first time that is the template "comRate".
    for (const row of container.children.filter((child) => child.group === group)) row.dispose()
    const prizes = TreasureConfig.inst.getList()
    const odds = oddsOf(prizes, treasure().luckyValue)
    for (const [index, { name }] of prizes.entries()) {
      const row = container.addChild(FuiUtil.createObject(this.packageItem!.owner.name, 'TreasureHelpRate') as FuiComponent)
      row.getChild('txtName').text = name
      row.getChild('txtRate').text = odds[index]
      row.setPosition(group.x, group.y)
      row.group = group
    }
    group.ensureSize()
    container.scrollPane?.scrollToTop()
  }
}
