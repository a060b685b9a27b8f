/*
 * Reads pass level rows as rewards: the first one of a level, or a merged list over many levels,
 * and tells whether a reward is a skin.
 */
import { ItemSubType, RewardType } from '#common/define/Enums'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'

/** The reward that is shown for the level. */
export function firstRewardOf(row: PassCheckLevelTypeData | null): ItemInfo | undefined {
  return RewardUtil.analysisBonus(row?.bonus)?.[0]
}

/** Each item once, with the amounts of all these levels. */
export function mergedRewardsOf(rows: readonly PassCheckLevelTypeData[]): ItemInfo[] {
  const merged = new Map<number, ItemInfo>()
  for (const reward of rows.flatMap(({ bonus }) => RewardUtil.analysisBonus(bonus) ?? [])) {
    const first = merged.get(reward.id)
    // The first reward of an id stays and grows in place: 5 and then 3 of an item leave one entry
    // of 8, at the first one's position.
    if (first) first.amount += reward.amount
    else merged.set(reward.id, reward)
  }
  return [...merged.values()]
}

export function isSkinReward({ type, itemTypeData }: ItemInfo): boolean {
  return type === RewardType.skin || itemTypeData.subType === ItemSubType.SKIN
}
