import { above } from '#common/above'
import { ChannelFun } from '#common/ChannelFun'
import { DateUtil } from '#common/DateUtil'
import type { ActivityModuleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { activityRecord } from '#tables/activityRecord'
import { BaseConfig } from '#tables/BaseConfig'
import { isBelowLimit } from '#tables/buyLimit'
import { IconTypeData } from '#tables/IconTypeData'
import { listOf } from '#tables/listOf'
import { ChannelShieldConfig } from '#tables/readers/ChannelShieldConfig'
import { registerTable } from '#tables/registry'
import { tableHooks } from '#tables/tableHooks'

export const ACTIVITY_OPEN = 1
/** Open, but hidden on this channel. */
const SHIELDED = 2
/** Added to the place of activities that have nothing left to give, so that they are listed last. */
const FINISHED_OFFSET = 1000

export class ActivityTypeData extends IconTypeData {
  id!: number
  activityID!: number
  activityName!: string
  /** "2021~2~3~10~30", the servers' wall clock. */
  startTime!: string
  endTime!: string
  /** Callers ask `IsOpen`. */
  isOpen!: number
  /** A member of `ActivityCenterDisplayRule`. */
  displayRule!: string
  /** Further texts of its page. */
  displayRuleArg!: Record<number, { tips?: string } | undefined> | null
  moduleType!: ActivityModuleType
  /** The module, and the bundle, with its page and its icon. */
  moduleName!: string
  /** The role level from which a center lists it. */
  level!: number
  /** Only for the maker's own platforms. */
  platOttarShow = 0
  index = 0
  // biome-ignore lint/suspicious/noExplicitAny: each activity has arguments of its own
  activityRuleArg: any

  /** A local date with the text's fields. */
  getDateObj(text: string, separator = '~'): Date {
    const [year, month, day, ...time] = text.split(separator)
    const [hours = 0, minutes = 0, seconds = 0] = time.map((part) => Number(part) || 0)
    return DateUtil.configToDate([year, month, day, hours, minutes, seconds].join('~'))
  }

  get startTimeMs(): number {
    return this.getDateObj(this.startTime).getTime()
  }

  get endTimeMs(): number {
    return this.getDateObj(this.endTime).getTime()
  }

  /** Only `ACTIVITY_OPEN` is open. */
  get IsOpen(): number {
    if (this.isOpen !== ACTIVITY_OPEN) return this.isOpen
    const shielded = ChannelShieldConfig.inst.getTypeData(ChannelFun.getPidRaw())?.activity
    return listOf(shielded).includes(this.activityID) ? SHIELDED : ACTIVITY_OPEN
  }

  get actNoOpen(): boolean {
    return serverDate() < this.startTimeMs
  }

  /** Whether its date is over. Callers ask `isExpired`, because some activities have rules of their own. */
  get hasEnded(): boolean {
    return serverDate() > this.endTimeMs
  }

  get isExpired(): boolean {
    return tableHooks.isActivityOver(this)
  }

  /** Whether it has begun and isn't over. */
  get isUnderway(): boolean {
    return !this.actNoOpen && !this.isExpired
  }

  get isDisplay(): boolean {
    return !this.displayRule || (above.ActivityCenterDisplayRule?.passes(this.displayRule, this) ?? false)
  }

  /** The activity's place in a center. */
  get activityIndex(): number {
    return tableHooks.isActivityFinished(this.id) ? this.index + FINISHED_OFFSET : this.index
  }

  /** For activities with their own dates for each player: these count from the day he joined, or before that from his first login. */
  get playerTime(): { start: Date; end: Date } {
    const joined = activityRecord(this.activityID)?.time
    const [daysToJoin, daysAfterJoining] = this.activityRuleArg.keepDays
    const start = DateUtil.stampToDate(joined || GlobalValue.userInfo.firstLoginTime)
    start.setHours(0, 0, 0, 0)
    const end = new Date(start)
    end.setDate(start.getDate() + (joined ? daysAfterJoining + 1 : daysToJoin))
    return { start, end }
  }
}

function serverDate(): number {
  return ServerTime.instance.getServerDateValue()
}

export class ActivityConfig extends BaseConfig<ActivityTypeData> {
  declare static readonly inst: ActivityConfig
  protected readonly typeDataClass = ActivityTypeData
  private m_pCheckAllFlag = false

  /** Called once in a run: gives the running activities their icons in the lobby. */
  checkAllIcon(): void {
    if (this.m_pCheckAllFlag) return
    this.m_pCheckAllFlag = true
    for (const row of Object.values(this.dic)) {
      const hasIcon = row.iconUrlData && row.IsOpen === ACTIVITY_OPEN
      if (hasIcon && row.startTimeMs < serverDate() && serverDate() < row.endTimeMs) above.ActivityMgr?.loadActivityIcon(row.activityID)
    }
  }

  /** `index`: of the goods in the activity's arguments. */
  canBuyLimitItem(activityID: number, index: number): boolean {
    const bought = activityRecord(activityID)?.buyLimit
    if (!bought) return true
    const goods = this.getTypeData(activityID)?.activityRuleArg?.[index]
    return !goods || isBelowLimit(goods, index, bought)
  }
}

registerTable('activity', ActivityConfig)
