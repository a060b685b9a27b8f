/*
 * Tells which tasks of the feast are unlocked, done or claimed. Whether a task is done or claimed
 * comes from a status in the activity's record, while `getUnLock` compares the server's date with
 * the task's day. The two are independent: the questions about rewards don't ask whether a task is
 * unlocked.
 */
import { DateUtil } from '#common/DateUtil'
import type { TaskState } from '#common/define/Enums'
import { ActivityId } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { activityRecord } from '#tables/activityRecord'
import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { stateOfTask, statesById } from '#tables/taskStates'

const condition = settingsOf('condition')

const DAY_AFTER_JOINING = 1
/** By the task's `type`; all but the first unlock on a date of their row. */
const UNLOCK_TIPS: Record<number, string> = { [DAY_AFTER_JOINING]: '次日登录解锁', 2: '大年初一解锁', 3: '元宵节解锁' }
/**
 * These two are compared with `subType`, not with `type`, where 1 stands for the day after
 * joining.
 */
const CASH_BACK = 1
const COUPONS = 2

export interface TaskUnlockState {
  /** The player has joined the activity. */
  actUnlock: boolean
  /** The task's day has come. */
  timeUnlockFlag: boolean
  /**
   * Both tips are absent when the task's `type` has no entry in `UNLOCK_TIPS`.
   */
  btnTip?: string
  taskTip?: string
}

/** A task that unlocks on a day of the New Year's feast. */
export class Activity40TypeData extends rowOf<'activity40'>() {
  /** Amounts by currency. */
  bonus!: Record<string, number> | null
  /** `time`: yyyyMMdd. */
  condition!: { time?: number | string; completeGameCnt?: number } | null

  @condition.value(0) readonly completeGameCnt!: number

  get isCompleted(): boolean {
    return this.status === 1
  }

  get isReceivedReward(): boolean {
    return this.status === 2
  }

  get taskState(): TaskState {
    return stateOfTask(this.isReceivedReward, this.isCompleted)
  }

  private get status(): number | undefined {
    // Undefined without a record of the task, which then is neither completed nor claimed.
    return activityRecord(ActivityId.Blockade)?.task?.[this.id]?.status
  }
}

export class Activity40Config extends BaseConfig<Activity40TypeData> {
  declare static readonly inst: Activity40Config
  protected readonly typeDataClass = Activity40TypeData

  getTaskListByType(type: number): Activity40TypeData[] {
    return this.dicList.filter((task) => task.type === type)
  }

  getCashBackTaskList(): Activity40TypeData[] {
    return this.dicList.filter((task) => task.subType === CASH_BACK)
  }

  getUnLock(task: Activity40TypeData | null | undefined): TaskUnlockState | undefined {
    if (!task) return undefined
    const joined: number = activityRecord(ActivityId.Blockade)?.time ?? 0
    const actUnlock = joined > 0
    const btnTip = UNLOCK_TIPS[task.type]
    if (!btnTip) return { actUnlock, timeUnlockFlag: false }
    const needsJoining = task.type === DAY_AFTER_JOINING
    // A `time` of 20220201 becomes "2022~02~01", the form with separators that is handed to
    // `configToDate`. `String` is needed because the table may hold a number.
    const day = needsJoining ? dayAfter(joined) : DateUtil.configToDate(String(task.condition?.time).replace(/^(\d{4})(\d\d)/, '$1~$2~'))
    // Tasks with a fixed date unlock even for players who haven't joined. For the day after
    // joining `actUnlock` is asked too, because `joined` is 0 until then and `day` means nothing.
    const timeUnlockFlag = (actUnlock || !needsJoining) && ServerTime.instance.getServerDate() >= day
    // Months count from 0 in a `Date`, hence the 1: February 1st is written as 2月1日.
    return { actUnlock, timeUnlockFlag, btnTip, taskTip: `${day.getMonth() + 1}月${day.getDate()}日解锁` }
  }

  hasRewardCanGet(): boolean {
    // A claimed task has status 2 and so no longer counts as completed; no second test is needed.
    return this.dicList.some((task) => task.isCompleted)
  }

  isReceivedAllReward(): boolean {
    return this.dicList.every((task) => task.isReceivedReward)
  }

  getAllTaskState(): Record<number, TaskState> {
    return statesById(this.dicList)
  }

  getTaskHasGetByType(type: number): boolean {
    // A type without tasks gives true here, but false in `getTaskCanRewardByType`.
    return this.getTaskListByType(type).every((task) => task.isReceivedReward)
  }

  getTaskCanRewardByType(type: number): boolean {
    return this.getTaskListByType(type).some((task) => task.isCompleted)
  }

  /** All gift coupons that the activity hands out. */
  get sendQuan(): number {
    // Adds up the table, not what the player has received. A coupon task without `smoney` adds 0.
    return this.dicList.reduce((sum, task) => sum + (task.subType === COUPONS ? (task.bonus?.smoney ?? 0) : 0), 0)
  }
}

function dayAfter(stamp: number): Date {
  const day = DateUtil.stampToDate(stamp)
  // Hour 24 rolls over to the next midnight, also across months: January 31st, 15:30, becomes
  // February 1st, 0:00. The unlocking thus follows the calendar day, not 24 hours after joining.
  day.setHours(24, 0, 0, 0)
  return day
}

registerTable('activity40', Activity40Config)
