/*
 * Draws one task of the level page on top of the common task row. The base class shows the task by
 * the names and state pages given here; show then adds the points and overrides the page for
 * players without the role.
 */
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface LevelTask extends Task {
  /** false while the player doesn't own the role. */
  isOpen: boolean
  points: number
}

export class Activity30TaskItem extends TaskRow {
  static readonly packageNames = { title: 'txtTitle', btnGet: 'btnBuy' }
  /** On page 0 the role isn't owned. */
  protected override readonly statePages = { unreached: 1, claimable: 2, claimed: 3 }
  private txtNum!: FuiObject

  override show(task: LevelTask): void {
    super.show(task)
    this.txtNum.text = task.points
    if (task.isOpen) return
    // Comes after super.show, so that page 0 replaces the page chosen for the task's state.
    selectPage(this, 'state', 0)
    selectPageIfThere(this.btnGet, 'state', 0)
  }
}
