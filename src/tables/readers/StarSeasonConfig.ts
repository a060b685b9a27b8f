/*
 * Finds the season that contains a given moment, with the server's clock supplying the moment for
 * the current one. Rows convert their configured start and end to milliseconds, and
 * `getSeasonByTimeMs` compares against these. Rows reach their neighbours through
 * `StarSeasonConfig.inst`.
 */
import { DateUtil } from '#common/DateUtil'
import { ServerTime } from '#common/ServerTime'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A season of the ranked mode; their ids follow each other. */
export class StarSeasonTypeData extends rowOf<'starSeason'>() {
  get startTimeMs(): number {
    return DateUtil.configToMillisecond(this.startTime)
  }

  get endTimeMs(): number {
    return DateUtil.configToMillisecond(this.endTime)
  }

  get prevSeason(): StarSeasonTypeData | null {
    // Season 5 looks up row 4, so a gap in the ids would break the chain.
    return StarSeasonConfig.inst.getTypeData(this.id - 1)
  }

  get nextSeason(): StarSeasonTypeData | null {
    return StarSeasonConfig.inst.getTypeData(this.id + 1)
  }
}

export class StarSeasonConfig extends BaseConfig<StarSeasonTypeData> {
  declare static readonly inst: StarSeasonConfig
  protected readonly typeDataClass = StarSeasonTypeData

  /** null between seasons. */
  get curSeason(): StarSeasonTypeData | null {
    return this.getSeasonByTimeMs(ServerTime.instance.getServerDateValue())
  }

  /** `time` is of the servers' clock face, not a time stamp. */
  getSeasonByTimeMs(time: number): StarSeasonTypeData | null {
    // The start is included and the end is not: if one season ends at 1000 and the next starts at
    // 1000, then 1000 belongs to the next.
    return this.dicList.find((row) => row.startTimeMs <= time && time < row.endTimeMs) ?? null
  }

  getSeasonByTimeDate(date: Date): StarSeasonTypeData | null {
    return this.getSeasonByTimeMs(date.getTime())
  }
}

registerTable('starSeason', StarSeasonConfig)
