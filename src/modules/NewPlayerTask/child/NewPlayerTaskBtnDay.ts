import { GlobalValue } from '#common/GlobalValue'
import { hasUnseenReward } from '#modules/NewPlayerTask/seenDays'
import { FuiButton } from '#platform/ui/FuiButton'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { turnTo } from '#widgets/turnTo'

export class NewPlayerTaskBtnDay extends FuiButton {
  day = 0

  updateRedDay(day: number): void {
    const isLocked = day > GlobalValue.userInfo.loginDay
    this.day = day
    this.title = `第${day}天`
    turnTo(this, 'locked', Number(isLocked))
    turnTo(this, 'isGouC', Number(!isLocked && NewPlayerTaskConfig.inst.finishTaskDay(day)))
    turnTo(this, 'isRedC', Number(!isLocked && hasUnseenReward(day)))
  }
}
