/*
 * Draws a calling task, either as a plain row or with the role it is about. CallingRow fits
 * TaskRow to the names and pages of this package; RoleCallingRow adds the role's picture and name
 * and a progress bar for each count.
 */
import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { Tagged } from '#platform/ui/text/Tagged'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import type { TaskCallingTypeData } from '#tables/readers/TaskCallingConfig'
import { TaskCallingConfig } from '#tables/readers/TaskCallingConfig'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { showPicture, TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

export interface CallingTask extends Task {
  /** Only for tasks with two counts about one role. */
  role?: RoleTypeData | null
  /**
   * One entry per goal, in the order of the numbered children that show them.
   */
  counts: { words: string; count: number; goal: number }[]
}

const ROLE_SCALE = 0.7

export class CallingRow extends TaskRow {
  static readonly packageNames = { bonusList: 'lstBonus', state: 'c1' }
  protected override readonly statePages = { claimable: 0, unreached: 1, claimed: 2 }
  protected override readonly cell: [number, number] = [0.65, 70]
  taskID = 0

  get config(): TaskCallingTypeData | null {
    return TaskCallingConfig.inst.getTypeData(this.taskID, false)
  }

  override show(task: CallingTask): void {
    // Set before the inherited show, so that config already gives the new task's row while that
    // runs. Without a key it is 0.
    this.taskID = task.key ?? 0
    super.show(task)
  }
}

export class RoleCallingRow extends CallingRow {
  private roleImg!: FuiComponent
  private roleName!: FuiComponent

  override show(task: CallingTask): void {
    super.show(task)
    const { role, counts } = task
    if (role) {
      selectPage(this, 'roleType', String(role.type))
      showPicture(this.roleImg, BundleDefine.SKIN_LARGE_IMG, RoleSkinConfig.inst.getTypeData(role.defaultSkin)?.bigIcon ?? '', TOP).setImageScale(ROLE_SCALE)
      showPicture(this.roleName, BundleDefine.ROLE_NAME, role.nameRes, TOP)
    }
    // Children count from 1, the array from 0: the first entry fills labDesc1, labNum1 and prog1.
    // The package needs these three for every count.
    counts.forEach(({ words, count, goal }, i) => {
      this.getChild(`labDesc${i + 1}`).text = Tagged.of(words)
      this.getChild(`labNum${i + 1}`).text = `${count}/${goal}`
      // In percent: 2 of 5 gives 40.
      this.getChild<FuiProgressBar>(`prog${i + 1}`).value = (100 * count) / goal
    })
  }
}
