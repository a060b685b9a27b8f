import { DebugValue } from '#common/DebugValue'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Activity14TypeData } from '#tables/readers/Activity14Config'
import { selectPage } from '#widgets/selectPage'

/** By `Activity14TaskState`. */
const STATES = ['未开始', '已过期', '未完成', '已完成']

export class Activity14TaskListItem extends MyComponent(FuiLabel) {
  private txtTime!: FuiObject
  private dbgTxt!: FuiObject

  show(task: Activity14TypeData): void {
    this.txtTime.text = `${task.startTimeStr}～${task.endTimeStr}`
    this.title = task.displayDesc
    selectPage(this, 'state', task.taskState)
    selectPage(this, 'debug', DebugValue.isDebug)
    this.dbgTxt.text = `ID:${task.id}\n排序:${task.sortPriority}\n${STATES[task.taskState]}`
  }
}
