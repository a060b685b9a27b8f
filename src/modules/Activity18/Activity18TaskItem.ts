import { ActivityId } from '#common/define/Enums'
import { activityRecord } from '#tables/activityRecord'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { selectPage } from '#widgets/selectPage'

/** Page of the controller "state" for a task that was still open when the time was up. */
const ENDED = 3

export class Activity18TaskItem extends TaskRow {
  static readonly packageNames = { title: 'txtDesc', bonusList: 'lstBonus' }

  override onConstruct(): void {
    super.onConstruct()
    if (this.rewards) this.rewards.tellsForever = true
  }

  override show(task: Task): void {
    if (!activityRecord(ActivityId.Upgrades)) console.error('活动18数据不存在！')
    super.show(task)
    if (task.state === 'unreached' && !task.go) selectPage(this, 'state', ENDED)
  }
}
