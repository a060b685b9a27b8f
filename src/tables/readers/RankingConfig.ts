import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A rank list; `id` is its name at the ranking service. */
export class RankingTypeData extends rowOf<'ranking'>() {
  /** The score that it takes to be listed while there is room. */
  requirement!: number
  /** Entries on a page. */
  pageNum!: number
  clientArg!: { showBonusBtn?: number } | null
  /** Rewards by tier, and the places of each tier, from 0. */
  bonusArg!: { reward: { titleList?: { id: number }[] }[]; list: [first: number, last: number][] } | null
}

export class RankingConfig extends BaseConfig<RankingTypeData> {
  declare static readonly inst: RankingConfig
  protected readonly typeDataClass = RankingTypeData
}

registerTable('ranking', RankingConfig)
