import { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** `id` is "human" or "ghost" with "_rankArr" (bands of places from 0, the best first), "_coef" or "_base" (a number for each band). */
export class Activity33TypeData extends rowOf<'activity_33'>() {}

export class activity33Config extends BaseConfig<Activity33TypeData> {
  declare static readonly inst: activity33Config
  protected readonly typeDataClass = Activity33TypeData

  /** The band that holds a place, or −1. `camp` 0 are the humans; `rank` counts from 1. */
  getRankIndex(camp: number, rank: number): number {
    const bands = listOf<[number, number]>(this.getTypeData(camp === 0 ? 'human_rankArr' : 'ghost_rankArr')?.list)
    return bands.findIndex(([low, high]) => low < rank && high >= rank - 1)
  }
}

registerTable('activity_33', activity33Config)
