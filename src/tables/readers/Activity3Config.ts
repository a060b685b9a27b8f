/*
 * Decides for each goal whether the player has met it and whether he has taken its reward. The
 * first comes from the user's level and game counts, the second from the activity's record, and
 * `taskState` joins the two. The config sorts the goals and answers for the whole table from these
 * getters, which store nothing.
 */
import { ActivityId, GameModeID, RoleType, TaskState } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { activityRecord } from '#tables/activityRecord'
import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { compareTasks, stateOfTask, statesById, taskSortPriority } from '#tables/taskStates'

const condition = settingsOf('condition')

/** A goal of role levels, or of games played to their end. */
export class Activity3TypeData extends rowOf<'activity3'>() {
  /** Without `roleType`, the level of any role counts. */
  condition!: { roleType?: RoleType; level?: number; completeGameCnt?: number } | null
  /** A reward that stands beside the task, and whether the tutorial points at it. */
  arg!: { specReward?: number; needGuide?: number } | null

  /**
   * Reads 0 when `condition` is null or lacks the key, which marks the row as a goal of levels in
   * `isCompleted`.
   */
  @condition.value(0) readonly completeGameCnt!: number

  get isCompleted(): boolean {
    const user = GlobalValue.userInfo
    // A number of games takes precedence: a `level` in the same condition is then ignored, and
    // only games of the free mode count.
    if (this.completeGameCnt) return user.getModeData(GameModeID.free).completeGameCnt >= this.completeGameCnt
    // Without a `level` the goal is 0, which any level from 0 up meets.
    const { roleType, level = 0 } = this.condition ?? {}
    if (roleType === RoleType.HUMAN) return user.humanMaxLevel >= level
    return (roleType === RoleType.GHOST ? user.ghostMaxLevel : user.maxRoleLevel) >= level
  }

  get isReceivedReward(): boolean {
    return activityRecord(ActivityId.RoleGoals)?.data?.[this.id] === 1
  }

  get taskState(): TaskState {
    return stateOfTask(this.isReceivedReward, this.isCompleted)
  }

  get taskSortPriority(): number {
    return taskSortPriority[this.taskState]
  }
}

export class Activity3Config extends BaseConfig<Activity3TypeData> {
  declare static readonly inst: Activity3Config
  protected readonly typeDataClass = Activity3TypeData

  readonly compareByStatus = compareTasks

  getTaskList(): Activity3TypeData[] {
    return [...this.dicList].sort(this.compareByStatus)
  }

  hasRewardCanGet(): boolean {
    return this.dicList.some((task) => task.taskState === TaskState.COMPLETED)
  }

  isReceivedAllReward(): boolean {
    // Also true for a table without rows.
    return this.dicList.every((task) => task.isReceivedReward)
  }

  getAllTaskState(): Record<number, TaskState> {
    return statesById(this.dicList)
  }
}

registerTable('activity3', Activity3Config)
