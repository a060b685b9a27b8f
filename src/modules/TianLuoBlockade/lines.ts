/** The three lines of tasks: which one is shown first, and what a task's button does. */

import { GameModeID, RoleType, SelectModeID } from '#common/define/Enums'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import type { Activity40TypeData } from '#tables/readers/Activity40Config'
import { Activity40Config } from '#tables/readers/Activity40Config'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import { openModeRoom } from '#widgets/features/openModeRoom'
import { lastCamp } from '#widgets/features/roles/roleFacts'

export const LINES = [1, 2, 3]

/** Pages of a task's "stateC". */
export enum TaskAction {
  BUY,
  WAIT,
  GO,
  CLAIM,
  DONE,
}

const CASH_BACK = 1

export function actionOf(task: Activity40TypeData): TaskAction {
  const unlock = Activity40Config.inst.getUnLock(task)
  if (!unlock?.actUnlock) return TaskAction.BUY
  if (!unlock.timeUnlockFlag) return TaskAction.WAIT
  if (task.isReceivedReward) return TaskAction.DONE
  return task.isCompleted || task.subType === CASH_BACK ? TaskAction.CLAIM : TaskAction.GO
}

/** The line to show first: one with a reward to claim, else one that is open and not yet finished. */
export function canRewardType(): number {
  const table = Activity40Config.inst
  const isUnderWay = (line: number) => {
    const unlock = table.getUnLock(table.getCashBackTaskList()[line - 1])
    return unlock?.actUnlock && unlock.timeUnlockFlag && !table.getTaskHasGetByType(line)
  }
  return LINES.find((line) => table.getTaskCanRewardByType(line)) ?? LINES.find(isUnderWay) ?? LINES[0]
}

function openRoom(camp: RoleType, entry: SelectModeTypeData | null): void {
  if (entry) openModeRoom(camp, entry)
}

/** Opens the mode in which a line's tasks are played. */
export const openTask: Record<number, (() => void) | undefined> = {
  1: () => openRoom(lastCamp(), SelectModeConfig.inst.getModeTDByGameModeID(GameModeID.free)),
  2: () => TrainingCampHandler.instance.openTrainingCamp(),
  3: () => openRoom(RoleType.HUMAN, SelectModeConfig.inst.getTypeData(SelectModeID.battlegroundHuman)),
}
