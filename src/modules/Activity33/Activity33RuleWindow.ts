/*
 * Fills a list with the bands of places and their base rewards when the window starts.
 */
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { bandsOf } from '#modules/Activity33/contest'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage } from '#widgets/selectPage'

const MEDALS = 3

/** The bands of places with their base rewards. */
export class Activity33RuleWindow extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { title: '奖励明细', showClose: true }
  private lstRule!: FuiList

  override onStartUp(): void {
    fillList<ReturnType<typeof bandsOf>[number], FuiComponent>(this.lstRule, 'Activity33/ruleItem', bandsOf(0), (row, { first, last, base }, index) => {
      // A band of a single place shows just that number; a band from 4 to 10 shows "4-10".
      row.getChild('txtRank').text = first === last ? first : `${first}-${last}`
      row.getChild('txtMoney').text = base
      // The first three rows have pages 0 to 2 to themselves. Later rows alternate between two
      // pages: index 3 gives 4, index 4 gives 3, index 5 gives 4 again.
      selectPage(row, 'rank', index < MEDALS ? index : MEDALS + (index % 2))
    })
  }
}
