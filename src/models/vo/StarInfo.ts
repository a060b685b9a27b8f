import type { BaseStarTypeData } from '#tables/BaseStarConfig'

/** A grade with its stars. */
export interface StarInfo {
  /** From the bottom of the ladder. */
  totalStar: number
  /** Within the grade. */
  curDanStar: number
  /** Stars that the grade holds. */
  curDanMaxStar: number
  typeData: BaseStarTypeData
}
