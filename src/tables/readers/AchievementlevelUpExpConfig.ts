import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A level that players reach by their achievements. */
export class AchievementlevelUpExpTypeData extends rowOf<'achievementLevelUpExp'>() {
  /** 0 at the top. */
  levelUpExp!: number
  /** A big reward, which most levels lack. */
  bonusLevel!: object | null
}

export class AchievementlevelUpExpConfig extends BaseConfig<AchievementlevelUpExpTypeData> {
  declare static readonly inst: AchievementlevelUpExpConfig
  protected readonly typeDataClass = AchievementlevelUpExpTypeData

  /** The position of the next row with a big reward, from that level on; -1: none. */
  getBigBonusLevel(level: number): number {
    return this.dicList.findIndex((row) => row.level >= level && row.bonusLevel)
  }
}

registerTable('achievementLevelUpExp', AchievementlevelUpExpConfig)
