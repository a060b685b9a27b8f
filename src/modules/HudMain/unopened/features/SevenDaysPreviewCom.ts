/*
 * Finds the first bonus day whose reward has not been received and expresses it as pages of
 * controllers. needFingerTip reads a page that initView sets, so initView has to run first.
 */
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { Controller } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { UIButton } from '#framework/ui/UIButton'
import type { FuiController } from '#platform/ui/FuiController'

/** The login days with the special rewards. */
const BONUS_DAYS = [2, 3, 8]

/** Shows the next special reward for the first login days, and how many days are left until then. */
export class SevenDaysPreviewCom extends MyComponent(UIButton) {
  @Controller('daysRemain') private daysRemain!: FuiController
  @Controller('role') private role!: FuiController
  @Controller('reverseReward') private reverseReward!: FuiController

  constructor() {
    super()
    Log.d('SevenDaysPreviewCom', 'constructor')
  }

  override onConstruct(): void {
    super.onConstruct()
    Log.d('SevenDaysPreviewCom', 'onConstruct')
  }

  initView(): void {
    const { userInfo } = GlobalValue
    const nextDay = BONUS_DAYS.find((day) => !userInfo.isReceivedSevenDaysReward(day))
    // With day 2 received and day 3 not, nextDay is 3 and the page is 1. When all are received,
    // nextDay is undefined and the page is 3, one past the last bonus day.
    this.role.selectedIndex = nextDay ? BONUS_DAYS.indexOf(nextDay) : BONUS_DAYS.length
    this.reverseReward.selectedIndex = userInfo.sevenDaysGet
    // Day 8 seen on login day 5 gives page 3. A bonus day that has already been reached gives 0
    // instead of a negative index.
    this.daysRemain.selectedIndex = Math.max(0, (nextDay ?? 0) - (userInfo.totalLoginDay ?? 0))
    Log.d('SevenDaysPreviewCom', 'initView', nextDay, userInfo.totalLoginDay)
  }

  needFingerTip(): boolean {
    return this.daysRemain.selectedIndex === 0
  }
}
