import { Activity14TaskListItem } from '#modules/Activity14/child/Activity14TaskListItem'
import { SeasonCountdown } from '#modules/Activity14/SeasonCountdown'
import type { FuiList } from '#platform/ui/FuiList'
import type { Bonus } from '#session/rules/RewardUtil'
import { activityRecord } from '#tables/activityRecord'
import { Activity14Config } from '#tables/readers/Activity14Config'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'

/** The last days of a season, and their tasks. */
export class Activity14UI extends ActivityPage<object, { bonus?: Record<number, Bonus> }> {
  private lstTask!: FuiList
  private countdown!: SeasonCountdown

  protected override initComponents(): void {
    this.registerComponent('TaskListItem', Activity14TaskListItem)
  }

  protected override initView(): void {
    super.initView()
    this.countdown = new SeasonCountdown(this)
  }

  override onStartUp(): void {
    this.countdown.start()
    super.onStartUp()
  }

  protected refresh(): void {
    // The center may have been open over the season's end: the next season's tasks only count in its last days.
    const tasks = activityRecord(this.activityId) && this.typeData.isDisplay ? Activity14Config.inst.sortedDicList : []
    this.lstTask.itemRenderer = (index, row) => (row as Activity14TaskListItem).show(tasks[index], this.args.bonus?.[tasks[index].id])
    this.lstTask.numItems = tasks.length
  }
}
