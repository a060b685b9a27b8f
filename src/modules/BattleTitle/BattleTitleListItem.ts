/*
 * Draws one won title as a list button: its text with the count filled in, and the controller page
 * named by the title's id.
 */
import { Log } from '#common/Log'
import { FuiButton } from '#platform/ui/FuiButton'
import { Tagged } from '#platform/ui/text/Tagged'
import type { BattleTitleTypeData } from '#tables/readers/BattleTitleConfig'
import { selectPage } from '#widgets/selectPage'

export interface WonTitle {
  row: BattleTitleTypeData
  count: number
}

export class BattleTitleListItem extends FuiButton {
  setData({ row, count }: WonTitle): void {
    this.title = Tagged.of(row.clientTxt2).replace('{cnt}', () => count)
    // An id without a page is logged, and the row keeps its present page.
    if (this.getController('title').hasPage(row.id)) selectPage(this, 'title', row.id)
    else Log.e('BattleTitle', `称号有误！！！！！！id:${row.id}`)
  }
}
