import { showBonus } from '#modules/TianLuoBlockade/child/showBonus'
import { FuiButton } from '#platform/ui/FuiButton'
import type { Activity40TypeData } from '#tables/readers/Activity40Config'
import { Activity40Config } from '#tables/readers/Activity40Config'
import { turnTo } from '#widgets/turnTo'

/** The tab of a line, with what it gives back. */
export class TianLuoButton extends FuiButton {
  setData(cashBack: Activity40TypeData): void {
    const table = Activity40Config.inst
    const unlock = table.getUnLock(cashBack)
    turnTo(this, 'lockC', Number(!unlock?.timeUnlockFlag))
    turnTo(this, 'hasGetC', Number(table.getTaskHasGetByType(cashBack.type)))
    this.getChild('txtUnLock').text = unlock?.btnTip
    showBonus(this, cashBack, '返')
  }
}
