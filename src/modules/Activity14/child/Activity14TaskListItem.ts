/*
 * Draws a season task as a list row with its hours, description, state, progress and rewards. The
 * progress bar and the reward list are optional in the skin, and what fills them is skipped where
 * they are missing. All values are set anew by show, so a row can be given another task. In debug
 * mode it also shows the task's id, sorting and state.
 */
import { DebugValue } from '#common/DebugValue'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { Tagged } from '#platform/ui/text/Tagged'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { Activity14TypeData } from '#tables/readers/Activity14Config'
import { Activity14TaskState } from '#tables/readers/Activity14Config'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** For testers, by the task's state. */
const STATES = ['未开始', '已过期', '未完成', '已完成']

export class Activity14TaskListItem extends MyComponent(FuiLabel) {
  private txtTime!: FuiObject
  private dbgTxt!: FuiObject
  private barTask?: FuiProgressBar
  private lstRewards?: FuiList
  private rewards: RewardRow | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    if (this.lstRewards) this.rewards = new RewardRow(this.lstRewards)
  }

  show(task: Activity14TypeData, bonus?: Bonus): void {
    this.txtTime.text = `${task.startTimeStr}～${task.endTimeStr}`
    this.title = Tagged.of(task.displayDesc)
    selectPageIfThere(this, 'state', task.taskState)
    if (this.barTask) {
      this.barTask.max = task.condition.num
      // Progress beyond the goal is cut off: 12 of 10 gives 10. The maximum is set first, so the
      // value is never measured against an earlier task's goal.
      this.barTask.value = Math.min(task.progress, task.condition.num)
    }
    // If there is no bonus to show, an empty list is passed, so that a reused row doesn't keep
    // earlier rewards.
    this.rewards?.show(RewardUtil.analysisBonus(bonus) ?? [], task.taskState === Activity14TaskState.DONE)
    if (!DebugValue.isDebug) return
    selectPage(this, 'debug', 1)
    // The state is used as an index, so the order of STATES has to match the numbers of
    // Activity14TaskState.
    this.dbgTxt.text = `ID:${task.id}\n排序:${task.sortPriority}\n${STATES[task.taskState]}`
  }
}
