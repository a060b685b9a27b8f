import { DateUtil } from '#common/DateUtil'
import { ServerTime } from '#common/ServerTime'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { tableHooks } from '#tables/tableHooks'

const DATE_AND_TIME = 6

/** A season of the pass. Its `passCheck…Name` columns name the tables that it runs on. */
export class PassCheckSeasonTypeData extends rowOf<'pass_check_season'>() {
  /** Costs by the number of refreshes that were made this week. */
  refreshWeekTaskCost!: number[]
  chartResTips!: { bonusList?: object[] } | null
  /** Skins, by the level from which they are shown. */
  roleList!: Record<number, number>

  get seasonTime(): string {
    return `${dayOf(this.startTime)}-${dayOf(this.endTime)}`
  }

  /** The first reward of each tip of the chart. */
  getBonusList(): ItemInfo[] {
    return listOf(this.chartResTips?.bonusList).flatMap((bonus) => tableHooks.analysisBonus(bonus).slice(0, 1))
  }
}

export class PassCheckSeasonConfig extends BaseConfig<PassCheckSeasonTypeData> {
  declare static readonly inst: PassCheckSeasonConfig
  protected readonly typeDataClass = PassCheckSeasonTypeData

  /** Whether the season is running; its last second still counts. */
  checkIsOpenSeason(id: number): boolean {
    const season = this.getTypeData(id)
    const second = Math.floor(ServerTime.instance.getServerDateValue() / 1000) * 1000
    return !!season && timeOf(season.startTime) <= second && second <= timeOf(season.endTime)
  }
}

function dayOf(date: string): string {
  const [year, month, day] = date.split('~')
  return `${year}.${Number(month)}.${Number(day)}`
}

/** Seasons have to name their time of day. */
function timeOf(date: string): number {
  return date.split('~').length < DATE_AND_TIME ? Number.NaN : DateUtil.configToMillisecond(date)
}

registerTable('pass_check_season', PassCheckSeasonConfig)
