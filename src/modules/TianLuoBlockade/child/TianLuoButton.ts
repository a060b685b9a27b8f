/*
 * Fills a line's tab from its cash-back task: the lock, the mark for a reward already taken, the
 * tip and the amount. The lock depends on time alone, not on the purchase, and a task without
 * unlock data shows as locked.
 */
import { showBonus } from '#modules/TianLuoBlockade/child/showBonus'
import { FuiButton } from '#platform/ui/FuiButton'
import { Tagged } from '#platform/ui/text/Tagged'
import type { Activity40TypeData } from '#tables/readers/Activity40Config'
import { Activity40Config } from '#tables/readers/Activity40Config'
import { selectPage } from '#widgets/selectPage'

/** The tab of a line, with what it gives back. */
export class TianLuoButton extends FuiButton {
  setData(cashBack: Activity40TypeData): void {
    const table = Activity40Config.inst
    const unlock = table.getUnLock(cashBack)
    selectPage(this, 'lockC', !unlock?.timeUnlockFlag)
    selectPage(this, 'hasGetC', table.getTaskHasGetByType(cashBack.type))
    this.getChild('txtUnLock').text = Tagged.of(unlock?.btnTip)
    showBonus(this, cashBack, '返')
  }
}
