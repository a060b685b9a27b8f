import { DateUtil } from '#common/DateUtil'
import { ServerTime } from '#common/ServerTime'
import { BaseConfig } from '#tables/BaseConfig'
import { emptyMap } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A prize of the treasure draw. */
export class TreasureTypeData extends rowOf<'treasure'>() {
  /** Whether the weight depends on the player's luck. */
  isStone!: boolean
  /** Colour of the line that announces the winner; below 1: there is no line. */
  broColor!: number
}

export class TreasureConfig extends BaseConfig<TreasureTypeData> {
  declare static readonly inst: TreasureConfig
  protected readonly typeDataClass = TreasureTypeData
  /** Nothing fills it. */
  @emptyMap readonly mapForType!: Map<number, unknown>

  /** The prizes that can be won now. */
  getList(): TreasureTypeData[] {
    const serverDate = ServerTime.instance.getServerDateValue()
    return this.dicList.filter((row) => timeOf(row.startTime) <= serverDate && serverDate < timeOf(row.endTime)).sort((a, b) => a.index - b.index)
  }
}

/** This table writes "2024/7/1 10:00:00" or "2024-07-01 10:00", which not every browser reads alike. */
function timeOf(date: string): number {
  return DateUtil.configToMillisecond(date.replace(/\D+/g, '~'))
}

registerTable('treasure', TreasureConfig)
