import type { TableKey } from '#tables/BaseConfig'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A level of `ActivityId.RoleLevels`; not all have a `bonus`. */
export class Activity30TypeData extends rowOf<'activity_30'>() {
  /** The points that reach it. */
  levelUpValue!: number
}

export class activity30Config extends BaseConfig<Activity30TypeData> {
  declare static readonly inst: activity30Config
  protected readonly typeDataClass = Activity30TypeData

  /** 0 below the first. */
  getLevel(value: number): number {
    let level = 0
    for (const row of this.dicList) {
      if (row.levelUpValue > value) break
      level = row.level
    }
    return level
  }

  /** The level after the last one has no row, which isn't reported. */
  override getTypeData(level: TableKey | null | undefined, report = true): Activity30TypeData | null {
    return Number(level) > (this.dicList.at(-1)?.level ?? 0) ? null : super.getTypeData(level, report)
  }
}

registerTable('activity_30', activity30Config)
