import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const GENERATING = 1
const RESTRAINING = 2

/** One of the five elements; `id` is its `FiveElement`. */
export class FiveElemTypeData extends rowOf<'fiveElem'>() {
  /** By the other element: below 0 for the generating relation, above 0 for the restraining one. */
  rescuePercent!: Record<number, number> | null
}

export class FiveElemConfig extends BaseConfig<FiveElemTypeData> {
  declare static readonly inst: FiveElemConfig
  protected readonly typeDataClass = FiveElemTypeData

  /** The other element of that relation; 0: none. */
  getRelationById(element: number, relation: number): number {
    if (!element) return 0
    const percents = Object.entries(this.getTypeData(element)?.rescuePercent ?? {})
    const found = percents.find(([, percent]) => (relation === GENERATING && percent < 0) || (relation === RESTRAINING && percent > 0))
    return Number(found?.[0] ?? 0)
  }

  /** The elements that stand in a relation to this one. */
  getNoElem(element: number): number[] {
    return Object.values(this.dic)
      .filter((row) => row.rescuePercent?.[element] !== undefined)
      .map((row) => row.id)
  }
}

registerTable('fiveElem', FiveElemConfig)
