/*
 * Fills a timed panel with the opener's seat and the items he got. The item cells come from
 * listItems, shared with the dialog that offers the coffin.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import type { Id } from '#battle/define/snapshot'
import { listItems } from '#battle/hud/notices/coffin/BattleOpenGuanCaiItem'
import { seatOf } from '#battle/hud/notices/tips/players'
import { TimedPanel } from '#battle/hud/pieces/TimedPanel'
import { BattlePlugPkgName } from '#common/define/Enums'
import type { FuiList } from '#platform/ui/FuiList'
import { selectPageIfThere } from '#widgets/selectPage'

/** A line about who has got what out of a coffin. */
export class BattleGuanCaiItemUI extends TimedPanel {
  protected readonly lifetime = 2000

  setData(opener: Id, itemIds: readonly number[]): void {
    selectPageIfThere(this.getChild('titleCom'), 'human', seatOf(opener))
    listItems(this.getChildByPath<FuiList>('itemsCom/itemList'), itemIds)
    // Restarts the inherited time, so a line set on a panel already in use gets the full lifetime.
    this.shownTime = 0
  }
}

bindToBattleUi(BattleGuanCaiItemUI, BattlePlugPkgName.guanCaiUI, 'GetGift')
