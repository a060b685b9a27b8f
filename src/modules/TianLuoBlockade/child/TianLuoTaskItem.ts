/*
 * Shows one task of the chosen line and keeps it in a public field, from which the window's click
 * handler learns what was tapped. The row is reused when the line changes.
 */
import { showBonus } from '#modules/TianLuoBlockade/child/showBonus'
import { actionOf, TaskAction } from '#modules/TianLuoBlockade/lines'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'
import type { Activity40TypeData } from '#tables/readers/Activity40Config'
import { Activity40Config } from '#tables/readers/Activity40Config'
import { selectPage } from '#widgets/selectPage'

export class TianLuoTaskItem extends FuiComponent {
  task: Activity40TypeData | undefined

  setData(task: Activity40TypeData | undefined): void {
    this.task = task
    this.visible = !!task
    // The hidden row keeps its old texts; the next task overwrites them.
    if (!task) return
    const action = actionOf(task)
    // The enum's number picks the page, so the order of TaskAction must follow the pages: BUY is
    // 0, CLAIM is 3.
    selectPage(this, 'stateC', action)
    selectPage(this, 'lockC', action === TaskAction.WAIT)
    this.getChild('txtUnLock').text = Tagged.of(Activity40Config.inst.getUnLock(task)?.taskTip)
    this.getChild('txtDesc').text = Tagged.of(task.desc)
    showBonus(this, task)
  }
}
