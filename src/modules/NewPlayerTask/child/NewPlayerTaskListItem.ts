import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'

export interface NewPlayerTask extends Task {
  /** The button of the task first shows an explanation, and then opens the right screen. */
  isSee?: boolean
}

export class NewPlayerTaskListItem extends TaskRow {
  override show(task: NewPlayerTask): void {
    super.show(task)
    this.getChild<FuiComponent>('comClaim').getChild('btnGo').text = task.isSee ? '查看' : '前往'
  }
}
