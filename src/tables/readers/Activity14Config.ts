/*
 * Gives the tasks of a season's last days their state, order and text. The state is worked out at
 * each reading from the server's clock, the row's two dates and the progress in the player's
 * activity record; it then picks the number from `sortRule` by which the config orders its list. A
 * list sorted earlier therefore doesn't follow the clock.
 */
import { DateUtil } from '#common/DateUtil'
import { ActivityId } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { activityRecord } from '#tables/activityRecord'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/**
 * The values are indexes into `sortRule`, so their order must match that column: a task in
 * progress reads `sortRule[2]`.
 */
export enum Activity14TaskState {
  NOT_STARTED,
  EXPIRED,
  IN_PROGRESS,
  DONE,
}

/** A task for some of the last days of a season. */
export class Activity14TypeData extends rowOf<'activity14'>() {
  /** "2021.03.01"; both days count. */
  startTime!: string
  endTime!: string
  condition!: { num: number }
  /** The place in the list for each state. */
  sortRule!: number[]

  configTimeStrToDate(text: string): Date {
    return DateUtil.configToDate(text.replaceAll('.', '~'))
  }

  get startTimeMs(): number {
    return this.configTimeStrToDate(this.startTime).getTime()
  }

  get endTimeMs(): number {
    // `setHours` returns the timestamp, not the date. An end of "2021.03.07" gives 23:59:59 on the
    // 7th, and `isExpired` holds from then on.
    return this.configTimeStrToDate(this.endTime).setHours(23, 59, 59)
  }

  get startTimeStr(): string {
    return monthAndDay(this.startTime)
  }

  get endTimeStr(): string {
    return monthAndDay(this.endTime)
  }

  get isNotStart(): boolean {
    return ServerTime.instance.getServerDateValue() < this.startTimeMs
  }

  get isExpired(): boolean {
    return ServerTime.instance.getServerDateValue() >= this.endTimeMs
  }

  get progress(): number {
    return activityRecord(ActivityId.SeasonSprint)?.task?.[this.id]?.num ?? 0
  }

  get taskState(): Activity14TaskState {
    // The dates go before the progress: a task that was done still counts as expired once its time
    // is over.
    if (this.isNotStart) return Activity14TaskState.NOT_STARTED
    if (this.isExpired) return Activity14TaskState.EXPIRED
    return this.progress < this.condition.num ? Activity14TaskState.IN_PROGRESS : Activity14TaskState.DONE
  }

  get sortPriority(): number {
    return this.sortRule[this.taskState]
  }

  /** "{progress}/{condition.num}": names of the row's members are filled in, all others stay. */
  get displayDesc(): string {
    return this.desc.replace(/\{(.+?)\}/g, (marker, path: string) => {
      // The member can't contain itself.
      if (path.startsWith('displayDesc')) return marker
      // The path is walked from the row, name by name. One that ends in null or undefined leaves
      // its marker, while a progress of 0 is written as "0".
      return String(path.split('.').reduce<unknown>((value, name) => (value as Record<string, unknown> | undefined)?.[name], this) ?? marker)
    })
  }
}

function monthAndDay(date: string): string {
  const [, month, day] = date.split('.')
  return `${month}月${day}日`
}

export class Activity14Config extends BaseConfig<Activity14TypeData> {
  declare static readonly inst: Activity14Config
  /** The activity is listed this many days before a season ends. */
  static readonly COUNTDOWN_DAYS = 7
  protected readonly typeDataClass = Activity14TypeData

  get sortedDicList(): Activity14TypeData[] {
    return [...this.dicList].sort((a, b) => a.sortPriority - b.sortPriority)
  }
}

registerTable('activity14', Activity14Config)
