import { GlobalValue } from '#common/GlobalValue'
import { MyComponent } from '#framework/module/MyComponent'
import { hasUnseenReward } from '#modules/NewPlayerTask/seenDays'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export class NewPlayerTaskBtnDay extends MyComponent(FuiButton) {
  day = 0
  private bgLoader!: FuiLoader
  /** What it shows has the number, and can be another component for each state of the button. */
  private dayLoader!: FuiLoader

  override onConstruct(): void {
    super.onConstruct()
    this.dayLoader.onContentLoaded = () => this.showNumber()
  }

  private showNumber(): void {
    const { component } = this.dayLoader
    if (component) component.text = this.day
  }

  /** The chosen day has no red dot, because its tasks are in sight. */
  updateRedDay(day: number, isChosen: boolean): void {
    const isLocked = day > GlobalValue.userInfo.loginDay
    this.day = day
    this.showNumber()
    for (const loader of [this.bgLoader, this.dayLoader]) loader.grayed = isLocked
    selectPageIfThere(this, 'locked', isLocked)
    selectPage(this, 'isGouC', !isLocked && NewPlayerTaskConfig.inst.finishTaskDay(day))
    selectPage(this, 'isRedC', !isLocked && !isChosen && hasUnseenReward(day))
  }
}
