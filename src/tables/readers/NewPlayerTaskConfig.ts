import { hasBit } from '#common/CBitOperation'
import { ActivityId, GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { ModeDataInfo } from '#models/vo/ModeDataInfo'
import { activityRecord } from '#tables/activityRecord'
import { BaseConfig } from '#tables/BaseConfig'
import { derived, groupBy } from '#tables/derived'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { tableHooks } from '#tables/tableHooks'
import { stateOfTask, taskSortPriority } from '#tables/taskStates'
import { hasWikiFlag, WikiFlag } from '#tables/wikiFlags'

const condition = settingsOf('condition')

export class NewPlayerTaskTypeData extends rowOf<'activity5'>() {
  /** The login day from which it can be claimed. */
  days!: number
  /** `field`: a statistic of the free mode. */
  condition!: { type?: string; num?: number; roleType?: RoleType; field?: keyof ModeDataInfo } | null
  /** Until it is reached, the task offers a story in place of a "go" button. */
  isSee!: number

  @condition.value('') readonly type!: string
  @condition.value(RoleType.OTHER) readonly roleType!: RoleType

  get num(): number {
    return this.condition?.num || 1
  }
}

type Task = NewPlayerTaskTypeData
type Progress = (task: Task) => number

function statistic(field: keyof ModeDataInfo | undefined): number {
  return (field && GlobalValue.userInfo.getModeData(GameModeID.free)[field]) || 0
}

const namedStatistic: Progress = (task) => statistic(task.condition?.field)

function ofCamp(count: (camp: RoleType) => number): Progress {
  return (task) => (task.roleType === RoleType.HUMAN || task.roleType === RoleType.GHOST ? count(task.roleType) : namedStatistic(task))
}

/** What the client can count by itself, by the task's type. */
const counted: Record<string, Progress | undefined> = {
  townWiki: () => Number(hasWikiFlag(WikiFlag.QuizPaid)),
  humanStar: () => statistic('humanStar'),
  ghostStar: () => statistic('ghostStar'),
  followNum: () => GlobalValue.userInfo.followNum,
  fansNum: () => GlobalValue.userInfo.fansNum,
  ownHero: ofCamp((camp) => tableHooks.roles.getRoleListByType(camp).length),
  campMaxRoleLevel: ofCamp((camp) => GlobalValue.userInfo.campMaxRoleLevel?.[camp] || 0),
  modeData: namedStatistic,
}

/** The tasks of a player's first days. */
export class NewPlayerTaskConfig extends BaseConfig<Task> {
  declare static readonly inst: NewPlayerTaskConfig
  protected readonly typeDataClass = NewPlayerTaskTypeData

  private readonly byDay = derived((tasks: readonly Task[]) =>
    groupBy(
      tasks.filter((task) => task.days),
      (task) => task.days,
    ),
  )

  /** Days run from 1 without gaps. */
  get totalDay(): number {
    return this.byDay(this.dicList).size
  }

  /** Returns the table's own list of that day, so sorting it also changes later results with `sort` false. */
  getTaskList(day: number, sort = true): Task[] {
    const tasks = this.byDay(this.dicList).get(day) ?? []
    return sort ? tasks.sort((a, b) => this.taskState(a) - this.taskState(b) || a.id - b.id) : tasks
  }

  progressOfTasks(task: Task): number {
    if (this.hasGetReward(task)) return task.num
    return counted[task.type]?.(task) ?? activityRecord(ActivityId.NewPlayerTasks)?.task?.[task.id]?.num ?? 0
  }

  hasGetReward(task: Task): boolean {
    return activityRecord(ActivityId.NewPlayerTasks)?.finish?.[task.id] === 1
  }

  /** Also true for a task that was claimed already. */
  taskCanGetReward(task: Task): boolean {
    const user = GlobalValue.userInfo
    return !!user && user.loginDay >= task.days && this.progressOfTasks(task) >= task.num
  }

  /** 1: can be claimed, 2: in progress, 3: claimed. */
  taskState(task: Task): number {
    return taskSortPriority[stateOfTask(this.hasGetReward(task), this.taskCanGetReward(task))]
  }

  finishAllTask(): boolean {
    return this.dicList.every((task) => !task.days || this.hasGetReward(task))
  }

  finishTaskDay(day: number): boolean {
    return this.getTaskList(day, false).every((task) => this.hasGetReward(task))
  }

  curDayTaskHasFinish(day?: number): boolean | undefined {
    return day ? this.finishTaskDay(day) : undefined
  }

  /** Ids of what can be claimed now. */
  canRewardByDay(day: number): number[] {
    return this.getTaskList(day, false)
      .filter((task) => !this.hasGetReward(task) && this.taskCanGetReward(task))
      .map((task) => task.id)
  }

  /** Claimed or not. */
  getFinishTaskAmount(day: number): number {
    return this.getTaskList(day, false).filter((task) => this.hasGetReward(task) || this.taskCanGetReward(task)).length
  }

  /** The reward for the whole first day is taken. */
  firstTaskHasGet(): boolean {
    return hasBit(activityRecord(ActivityId.NewPlayerTasks)?.index, 0)
  }
}

registerTable('activity5', NewPlayerTaskConfig)
