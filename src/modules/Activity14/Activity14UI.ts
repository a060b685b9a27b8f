import { Activity14TaskListItem } from '#modules/Activity14/child/Activity14TaskListItem'
import { updateTimeLeft } from '#modules/Activity14/seasonCountdown'
import type { FuiList } from '#platform/ui/FuiList'
import type { Bonus } from '#session/rules/RewardUtil'
import { Activity14Config } from '#tables/readers/Activity14Config'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'

/** The last days of a season, and their tasks. */
export class Activity14UI extends ActivityPage<object, { bonus?: Record<number, Bonus> }> {
  private lstTask!: FuiList

  protected override initComponents(): void {
    this.registerComponent('TaskListItem', Activity14TaskListItem)
  }

  protected override initView(): void {
    super.initView()
    this.schedule(() => updateTimeLeft(this), 1000)
  }

  protected refresh(): void {
    const tasks = Activity14Config.inst.sortedDicList
    updateTimeLeft(this)
    this.lstTask.itemRenderer = (index, row) => (row as Activity14TaskListItem).show(tasks[index], this.args.bonus?.[tasks[index].id])
    this.lstTask.numItems = tasks.length
  }
}
