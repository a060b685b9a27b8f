import { GlobalValue } from '#common/GlobalValue'
import type { UserInfo } from '#models/vo/UserInfo'
import type { CallingTask } from '#modules/Activity4/child/CallingRow'
import { CallingRow } from '#modules/Activity4/child/CallingRow'
import { TaskHandler } from '#session/handlers/TaskHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { TaskCallingTypeData } from '#tables/readers/TaskCallingConfig'
import { CallingTaskState, TaskCallingConfig } from '#tables/readers/TaskCallingConfig'
import { claimState, progressText, TaskPage } from '#widgets/features/activity/TaskPage'

/** The calling tasks, which belong to activity 6. Their progress is part of the player's record. */
export class Activity4Window extends TaskPage<object, object, CallingTask> {
  protected override get rowClass() {
    return CallingRow
  }

  $USER_DATA_UPDATE({ data }: { data: Partial<UserInfo> }): void {
    if (data.taskCalling) this.refreshIfShown()
  }

  protected override refresh(): void {
    super.refresh()
    this.saveSeen({ lastReadCnts: TaskCallingConfig.inst.getFinishCount() })
  }

  protected tasks(): CallingTask[] {
    const rows = Object.keys(GlobalValue.userInfo.taskCalling ?? {}).flatMap((id) => TaskCallingConfig.inst.getTypeData(id, false) ?? [])
    return rows.map((row) => this.task(row))
  }

  private task({ taskID, taskType, nums: goals, desc, bonus }: TaskCallingTypeData): CallingTask {
    const { nums = [], con = [] } = GlobalValue.userInfo.taskCalling?.[taskID] ?? {}
    const role = taskType.length > 1 ? RoleConfig.inst.getTypeData(con[0]) : null
    const counts = goals.map((goal, i) => ({
      words: desc[i].replace('{role}', role?.name ?? '').replace('{num}', progressText(nums[i], goal)),
      count: nums[i] ?? 0,
      goal,
    }))
    const state = TaskCallingConfig.inst.getState(taskID)
    return {
      role,
      counts,
      words: role ? '' : counts[0].words,
      rewards: RewardUtil.analysisBonus(bonus) ?? [],
      state: claimState(state === CallingTaskState.CLAIMED, state === CallingTaskState.REACHED),
      claim: () => {
        this.logClaim()
        return TaskHandler.instance.taskCallingReward(taskID)
      },
    }
  }
}
