/** The three lines of tasks: which one is shown first, and what a task's button does. */

import { GameModeID, RoleType, SelectModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import type { Activity40TypeData } from '#tables/readers/Activity40Config'
import { Activity40Config } from '#tables/readers/Activity40Config'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'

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
  if (!entry) return
  const { modeId, battleType, createRoomArg } = entry
  CreateRoomRule.inst.openRoomWin(camp, modeId, -1, -1, { ...(battleType ? { battleType } : {}), ...createRoomArg })
}

function lastCamp(): RoleType {
  const last = GlobalValue.userInfo.lastRoleId
  return (last && RoleConfig.inst.getTypeData(last.roleID)?.type) || RoleType.HUMAN
}

/** Opens the mode in which a line's tasks are played. */
export const openTask: Record<number, (() => void) | undefined> = {
  1: () => openRoom(lastCamp(), SelectModeConfig.inst.getModeTDByGameModeID(GameModeID.free)),
  2: () => TrainingCampHandler.instance.openTrainingCamp(),
  3: () => openRoom(RoleType.HUMAN, SelectModeConfig.inst.getTypeData(SelectModeID.battlegroundHuman)),
}
