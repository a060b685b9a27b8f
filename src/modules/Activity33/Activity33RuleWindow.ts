import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { bandsOf } from '#modules/Activity33/contest'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { selectPage } from '#widgets/selectPage'

const MEDALS = 3

/** The bands of places with their base rewards. */
export class Activity33RuleWindow extends MyModuleWindow {
  override _autoSize = false
  private lstRule!: FuiList

  override onStartUp(): void {
    const bands = bandsOf(0)
    this.lstRule.itemRenderer = (index, item) => {
      const { first, last, base } = bands[index]
      const row = item as FuiComponent
      row.getChild('txtRank').text = first === last ? first : `${first}-${last}`
      row.getChild('txtMoney').text = base
      selectPage(row, 'rank', index < MEDALS ? index : MEDALS + (index % 2))
    }
    this.lstRule.numItems = bands.length
  }
}
