import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The cards' ids among the goods for real money, which are their rows here. */
export enum RewardCard {
  Month = 1,
  Week = 2,
  Season = 13,
}

/** A card that gives a reward every day; `channel` is its id among the goods for real money. */
export class MonthCardTypeData extends rowOf<'monthAndWeeklyCard'>() {
  /** What it is worth and what it saves, in yuan. */
  totalRMB!: number
  shengRMB!: number
  /** Fields of the player's record: the card's end, its days left, and whether today's reward is taken. */
  fileName!: string
  rewardCntFileName!: string
  rewardFileName!: string
}

export class MonthCardConfig extends BaseConfig<MonthCardTypeData> {
  declare static readonly inst: MonthCardConfig
  protected readonly typeDataClass = MonthCardTypeData
}

registerTable('monthAndWeeklyCard', MonthCardConfig)
