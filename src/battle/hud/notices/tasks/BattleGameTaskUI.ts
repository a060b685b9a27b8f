/*
 * Shows the progress of one task and tells whether it is complete. Assigning `info` stores the
 * record, builds the goal text and draws the line at once; later ticks read only the current
 * count, through the getter.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleBaseTaskUI } from '#battle/hud/notices/tasks/BattleBaseTaskUI'
import type { BattleTaskInfo } from '#battle/model/BattleTaskInfo'
import { Tagged } from '#platform/ui/text/Tagged'

/** The present step of the player's own chain of tasks. */
export class BattleGameTaskUI extends BattleBaseTaskUI {
  private task: BattleTaskInfo | undefined
  private goal: string | Tagged = ''

  /** Looked up by id, because a reconnect creates new records. */
  get info(): BattleTaskInfo | undefined {
    // Falls back to the assigned record when the role or its entry is missing, so the line still
    // has a count to show.
    return this.task && (CombatApi.battleProxy.getMyRoleInfo()?.taskDic[this.task.taskId] ?? this.task)
  }

  set info(task: BattleTaskInfo | undefined) {
    this.task = task
    // Built once per task, not in each tick: `showProgress` compares goals with ===, and a new
    // Tagged object each time would count as a change.
    this.goal = Tagged.of(`${task?.typeData?.stepName ?? ''}${task?.typeData?.desc ?? ''}`)
    this.onEcsUpdate()
  }

  get isComplete(): boolean {
    return isDone(this.info)
  }

  onEcsUpdate(): void {
    const { info } = this
    if (info?.typeData) this.showProgress(this.goal, info.cnt, info.typeData.taskCnt)
  }
}

export function isDone(task: BattleTaskInfo | undefined): boolean {
  // Going past the target also counts: 4 of 3 is done. A task without table data is never done,
  // which also ends a search along the chain.
  return !!task?.typeData && task.cnt >= task.typeData.taskCnt
}

bindToBattleUi(BattleGameTaskUI, BATTLE_UI, 'BattleGameTaskUI')
