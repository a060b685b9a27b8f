import { DateUtil } from '#common/DateUtil'
import { GameModeID, RoleType } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import type { StarLimits } from '#tables/readers/ModeConfig'
import { reachesStars } from '#tables/readers/ModeConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The start counts, the end doesn't. */
type Span = [from: string, until: string]

interface DayOpenTime {
  /** 0 is Sunday. */
  weekList?: number[]
  /** Times of the day, "20:00". */
  timeList?: Span[]
  /** Between these dates `festivalTimeList` opens the entry on any weekday. */
  festivalList?: Span[]
  festivalTimeList?: Span[]
}

// Values of `openValue`.
const OPEN = 0
const LOCKED = 1
const CLOSED = 2

/** By the names in the column `openRule`: whether the player may use the entry. */
export const openRules: Readonly<Record<string, ((condition: StarLimits) => boolean) | undefined>> = {
  openMode1: (condition) => reachesStars(GameModeID.free, condition),
}
const RANK_OF_TAG: Readonly<Record<number, number>> = { 1: 3, 2: 2 }

/** An entry of the mode selection; `id` is its `SelectModeID`. */
export class SelectModeTypeData extends rowOf<'selectMode'>() {
  id = 0
  modeId!: GameModeID
  createRoomArg!: object | null
  /** The mark in its corner; 0: none. */
  tag = 0
  doubleExp = 0
  condition!: (StarLimits & { openValue?: number }) | null
  dayOpenTime!: DayOpenTime | null
  /** The lobby announces the entry with `tips` to players within these stars. */
  preCondition!: { startMaxStar: number; endMaxStar: number } | null

  /** 0: open to the player; 2: closed for all; else: locked until the player meets its rule. */
  get openValue(): number {
    if (!this.condition) return OPEN
    const { openValue = LOCKED } = this.condition
    const isUnlocked = openValue !== CLOSED && openRules[this.openRule]?.(this.condition)
    return isUnlocked ? OPEN : openValue
  }

  /** 0: cannot be played now; the higher, the earlier it is listed. */
  get timeOpen(): number {
    return this.openValue > OPEN || !this.checkOpenTime() ? 0 : (RANK_OF_TAG[this.tag] ?? 1)
  }

  checkModeIsOpen(): boolean {
    return this.openValue === OPEN
  }

  checkOpenTime(): boolean {
    if (!this.dayOpenTime) return true
    const { weekList, timeList, festivalList, festivalTimeList } = this.dayOpenTime
    const serverDate = ServerTime.instance.getServerDate()
    const today = (time: string) => {
      const [hour, minute] = time.split(':').map(Number)
      return new Date(serverDate).setHours(hour, minute, 0, 0)
    }
    const isWithin = (spans: Span[] | undefined, timeOf: (text: string) => number) =>
      listOf(spans).some(([from, until]) => timeOf(from) <= serverDate.getTime() && serverDate.getTime() < timeOf(until))
    if (isWithin(festivalList, DateUtil.configToMillisecond) && isWithin(festivalTimeList, today)) return true
    return listOf(weekList).includes(serverDate.getDay()) && isWithin(timeList, today)
  }
}

export class SelectModeConfig extends BaseConfig<SelectModeTypeData> {
  declare static readonly inst: SelectModeConfig
  protected readonly typeDataClass = SelectModeTypeData

  /** Playable entries first, then those that wait for their time, then locked ones. */
  getModeList(): SelectModeTypeData[] {
    return [...this.dicList].sort((a, b) => a.openValue - b.openValue || b.timeOpen - a.timeOpen || a.orderId - b.orderId)
  }

  getModeTDByGameModeID(mode: GameModeID): SelectModeTypeData | null {
    return this.dicList.find((row) => row.modeId && row.modeId === Number(mode)) ?? null
  }

  getModeListByCamp(camp = RoleType.HUMAN): SelectModeTypeData[] {
    return this.dicList.filter((row) => row.campType === camp).sort((a, b) => a.openValue - b.openValue)
  }
}

registerTable('selectMode', SelectModeConfig)
