import { FreeLevelType, GradeType } from '#common/define/Enums'
import type { ModeDataInfo } from '#models/vo/ModeDataInfo'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'

const SUFFIX = '段'

/** From the second grade of the free ladder on, the names of levels end with "段". Some tables have it already. */
export function freeLevelName({ name, bigID }: BaseStarTypeData): string {
  return Number(bigID) >= FreeLevelType.ZanLu && !name.endsWith(SUFFIX) ? name + SUFFIX : name
}

export function starsOf(record: Partial<ModeDataInfo> | undefined, side: GradeType): number {
  return (side === GradeType.FiveEle ? record?.humanStar : record?.ghostStar) ?? 0
}
