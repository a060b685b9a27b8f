import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { selectPage } from '#widgets/selectPage'

const EXPLAINS_PAGE = 3

export interface NewPlayerTask extends Task {
  /** The button of the task first shows an explanation, and then opens the right screen. */
  isSee?: boolean
}

export class NewPlayerTaskListItem extends TaskRow {
  static readonly packageNames = { btnGet: 'btnCom', state: 'stateC' }
  protected override readonly cell: [number] = [0.8]

  override show(task: NewPlayerTask): void {
    super.show(task)
    if (task.isSee && task.state === 'unreached') selectPage(this.btnGet, 'stateC', EXPLAINS_PAGE)
  }
}
