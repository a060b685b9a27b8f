import type { AchievementInfo } from '#models/vo/userRecords'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

type Achievements = Partial<AchievementInfo> | null | undefined

/** An achievement, whose levels are reached by progress. */
export class AchievementIDTypeData extends rowOf<'achievementID'>() {
  /** Progress at which each level is reached, ascending. */
  limit!: number[]

  /** Name pictures: the level follows. */
  get achName(): string {
    return `achName/ach_${this.id}_`
  }

  getLevel(progress: number): number {
    const next = this.limit.findIndex((limit) => progress < limit)
    return next < 0 ? this.limit.length : next
  }
}

/** What a player has reached of an achievement. */
export class AchIdInfo {
  data!: AchievementIDTypeData
  lv = 0
  /** Progress since the player last looked. */
  change: number | undefined
  /** Whether the achievement has raised the level. */
  isNew: boolean | undefined
  /** When the level was reached, s. */
  time = 0
}

export class AchievementIDConfig extends BaseConfig<AchievementIDTypeData> {
  declare static readonly inst: AchievementIDConfig
  protected readonly typeDataClass = AchievementIDTypeData

  /** Fills `info`, whose `data` is set. Without `reset` it keeps what the player hasn't looked at yet. */
  updateAchInfo(record: Achievements, info: AchIdInfo, reset: boolean): void {
    const { data } = info
    const { num = 0, times = [] } = record?.ach?.[data.id] ?? {}
    const gain = record?.newly?.[data.id] ?? 0
    info.lv = data.getLevel(num)
    info.time = times.at(-1) ?? 0
    if (gain <= 0) return
    if (reset || !info.change) info.change = gain
    if (data.getLevel(num - gain) < info.lv) info.isNew = true
    else if (reset) info.isNew = false
  }

  /** Achievements whose level the newest progress has raised. */
  getNewAchList(record: Achievements): AchIdInfo[] {
    return Object.keys(record?.ach ?? {}).flatMap((id) => {
      const data = this.getTypeData(id)
      if (!data) return []
      const info = Object.assign(new AchIdInfo(), { data })
      this.updateAchInfo(record, info, true)
      return info.isNew ? [info] : []
    })
  }

  /** Reached ones first, then new ones, changed ones, the latest. */
  sortList(list: AchIdInfo[]): void {
    const rank = ({ lv, isNew, change, time, data }: AchIdInfo) => [lv > 0 ? 0 : 1, isNew ? 0 : 1, change ? 0 : 1, -time, data.index]
    list.sort((a, b) => {
      const others = rank(b)
      return (
        rank(a)
          .map((value, i) => value - others[i])
          .find((difference) => difference !== 0) ?? 0
      )
    })
  }
}

registerTable('achievementID', AchievementIDConfig)
