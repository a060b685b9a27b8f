import { GlobalValue } from '#common/GlobalValue'
import { hasUnseenReward } from '#modules/NewPlayerTask/seenDays'
import { FuiButton } from '#platform/ui/FuiButton'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { selectPage } from '#widgets/selectPage'

export class NewPlayerTaskBtnDay extends FuiButton {
  day = 0

  updateRedDay(day: number): void {
    const isLocked = day > GlobalValue.userInfo.loginDay
    this.day = day
    this.title = `第${day}天`
    selectPage(this, 'locked', isLocked)
    selectPage(this, 'isGouC', !isLocked && NewPlayerTaskConfig.inst.finishTaskDay(day))
    selectPage(this, 'isRedC', !isLocked && hasUnseenReward(day))
  }
}
