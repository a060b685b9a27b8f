/*
 * Lists the player's calling tasks and lets each be claimed. tasks builds them from the player's
 * data and the task table, and showRows picks one of two row kinds for each. A claim runs through
 * claimOne, whose answer and the update of the player's data may come in either order; justClaimed
 * bridges the gap between them.
 */
import { GlobalValue } from '#common/GlobalValue'
import type { UserInfo } from '#models/vo/UserInfo'
import type { CallingTask } from '#modules/Activity4/child/CallingRow'
import { CallingRow, RoleCallingRow } from '#modules/Activity4/child/CallingRow'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { TaskHandler } from '#session/handlers/TaskHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { TaskCallingTypeData } from '#tables/readers/TaskCallingConfig'
import { CallingTaskState, TaskCallingConfig } from '#tables/readers/TaskCallingConfig'
import { TaskPage } from '#widgets/features/activity/TaskPage'
import { claimState } from '#widgets/features/ClaimButton'

const PLAIN_ROW = 'LoginCom'
const ROLE_ROW = 'TaskCom'

/** The calling tasks, which belong to `ActivityId.CallingTasks`. Their progress is part of the player's record. */
export class Activity4Window extends TaskPage<object, object, CallingTask> {
  /** Tasks whose reward was given, until the player's record says so. Often it does before the answer comes. */
  private readonly justClaimed = new Set<number>()

  protected override initComponents(): void {
    this.registerComponent(PLAIN_ROW, CallingRow)
    this.registerComponent(ROLE_ROW, RoleCallingRow)
  }

  /** The list has two kinds of rows, so it isn't virtual. */
  protected override prepareRows(): void {}

  protected override showRows(tasks: readonly CallingTask[]): void {
    // Rows go back to the pool first, or each redraw would add to the old ones.
    this.lstTask.returnAllToPool()
    for (const task of tasks) {
      // Only undefined means a plain task; a role of null still gets the role row.
      const row = this.lstTask.addFromPool(FuiPackage.itemUrl(this.contentPkgName, task.role === undefined ? PLAIN_ROW : ROLE_ROW))
      ;(row as CallingRow).show(task)
    }
  }

  override onStartUp(): void {
    this.justClaimed.clear()
    super.onStartUp()
  }

  $USER_DATA_UPDATE({ data }: { data: Partial<UserInfo> }): void {
    if (!data.taskCalling) return
    // The new data now tells what is claimed, so the local marks are dropped before the redraw.
    this.justClaimed.clear()
    this.refreshIfShown()
  }

  protected override refresh(): void {
    super.refresh()
    // Saved with every redraw, so a task finished while the page is shown counts as seen too.
    this.saveSeen({ lastReadCnts: TaskCallingConfig.inst.getFinishCount() })
  }

  protected tasks(): CallingTask[] {
    // Ids in the player's data without a table row yield an empty array, which flatMap drops.
    const rows = Object.keys(GlobalValue.userInfo.taskCalling ?? {}).flatMap((id) => TaskCallingConfig.inst.getTypeData(id, false) ?? [])
    return rows.map((row) => this.task(row))
  }

  private task({ taskID, taskType, nums: goals, desc, bonus }: TaskCallingTypeData): CallingTask {
    const { nums = [], con = [] } = GlobalValue.userInfo.taskCalling?.[taskID] ?? {}
    const role = taskType.length > 1 ? RoleConfig.inst.getTypeData(con[0]) : undefined
    // A goal of 5 with 2 done puts 2/5 in place of {num}; with 0 done, or no number yet, just 5.
    const counts = goals.map((goal, i) => ({
      // Packages may have the words of plain tasks drawn.
      words: (desc?.[i] ?? '').replace('{role}', role?.name ?? '').replace('{num}', nums[i] ? `${nums[i]}/${goal}` : `${goal}`),
      count: nums[i] ?? 0,
      goal,
    }))
    const state = TaskCallingConfig.inst.getState(taskID)
    return {
      role,
      counts,
      words: role === undefined ? counts[0].words : '',
      key: taskID,
      rewards: RewardUtil.analysisBonus(bonus) ?? [],
      state: claimState(state === CallingTaskState.CLAIMED || this.justClaimed.has(taskID), state === CallingTaskState.REACHED),
      claim: () => this.claimOne(taskID),
    }
  }

  private async claimOne(taskID: number): Promise<void> {
    this.logClaim()
    if ((await TaskHandler.instance.taskCallingReward(taskID)) !== 0) return
    // If the update came before the answer, the state is already claimed and no mark is needed;
    // one set now would stay until the next update or start.
    if (TaskCallingConfig.inst.getState(taskID) !== CallingTaskState.CLAIMED) this.justClaimed.add(taskID)
    this.refreshIfShown()
  }
}
