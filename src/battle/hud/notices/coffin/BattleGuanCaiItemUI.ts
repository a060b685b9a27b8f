import { bindToBattleUi } from '#battle/context/battleUi'
import type { Id } from '#battle/define/snapshot'
import { listItems } from '#battle/hud/notices/coffin/BattleOpenGuanCaiItem'
import { TimedPanel } from '#battle/hud/notices/pieces/TimedPanel'
import { childAt } from '#battle/hud/notices/pieces/views'
import { seatOf } from '#battle/hud/notices/tips/players'
import { BattlePlugPkgName } from '#common/define/Enums'
import type { FuiList } from '#platform/ui/FuiList'
import { selectPageIfThere } from '#widgets/selectPage'

/** A line about who has got what out of a coffin. */
export class BattleGuanCaiItemUI extends TimedPanel {
  protected readonly lifetime = 2000

  setData(opener: Id, itemIds: readonly number[]): void {
    selectPageIfThere(childAt(this, 'titleCom'), 'human', seatOf(opener))
    listItems(childAt<FuiList>(this, 'itemsCom/itemList'), itemIds)
    this.shownTime = 0
  }
}

bindToBattleUi(BattleGuanCaiItemUI, BattlePlugPkgName.guanCaiUI, 'GetGift')
