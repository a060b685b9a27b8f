import { FreeLevelType, GradeType } from '#common/define/Enums'
import type { ModeDataInfo } from '#models/vo/ModeDataInfo'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'

const STEP = '段'

/** From the second grade of the free ladder on, a level is called a step. Some tables have written that already. */
export function freeLevelName({ name, bigID }: BaseStarTypeData): string {
  return Number(bigID) >= FreeLevelType.ZanLu && !name.endsWith(STEP) ? name + STEP : name
}

export function starsOf(record: Partial<ModeDataInfo> | undefined, side: GradeType): number {
  return (side === GradeType.FiveEle ? record?.humanStar : record?.ghostStar) ?? 0
}
