import { Log } from '#common/Log'
import type { StarInfo } from '#models/vo/StarInfo'
import { BaseConfig } from '#tables/BaseConfig'
import { rowOf } from '#tables/rowOf'

/** A grade. */
export class BaseStarTypeData extends rowOf<'star_1'>() {
  /** The first and the last star of the grade. */
  rang!: [first: number, last: number]
}

/** Grades in ascending order. Each covers a range of stars. */
export abstract class BaseStarConfig<Row extends BaseStarTypeData = BaseStarTypeData> extends BaseConfig<Row> {
  getDataByStar(stars: number | null | undefined): Row | null {
    const count = stars || 0
    const row = this.dicList.find(({ rang: [first, last] }) => first <= count && count <= last)
    if (!row) Log.e('StarConfig', `没有找到星数${count}对应的段位`)
    return row ?? null
  }

  /** The first star of a grade is its star 1. */
  getInfoByStar(stars: number | null | undefined): StarInfo | null {
    return this.infoFrom(stars, 1)
  }

  /** The first star of a grade is its star 0. */
  getLevelInfoByStar(stars: number | null | undefined): StarInfo | null {
    return this.infoFrom(stars, 0)
  }

  getCurDanStar(stars: number): number {
    return this.getInfoByStar(stars)?.curDanStar ?? 0
  }

  getCurDanMaxStar(stars: number): number {
    return this.getInfoByStar(stars)?.curDanMaxStar ?? 0
  }

  private infoFrom(stars: number | null | undefined, firstStar: number): StarInfo | null {
    const typeData = this.getDataByStar(stars)
    if (!typeData) return null
    const totalStar = stars || 0
    const [first, last] = typeData.rang
    return { totalStar, curDanStar: totalStar - first + firstStar, curDanMaxStar: last - first + 1, typeData }
  }
}
