/** Functions that read the player's achievements from his data. */

import { DateUtil } from '#common/DateUtil'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { Toasts } from '#framework/ui/Toasts'
import type { AchievementInfo } from '#models/vo/userRecords'
import { AchiPopup, openAchiPopup } from '#modules/PersonalSet/params'
import { Tagged } from '#platform/ui/text/Tagged'
import type { AchievementIDTypeData } from '#tables/readers/AchievementIDConfig'
import { AchIdInfo, AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { AchievementlevelUpExpConfig } from '#tables/readers/AchievementlevelUpExpConfig'

/** The `type` of a claim. */
export enum RewardKind {
  Level = 1,
  Big,
}

/** Pages of a reward button's "state". */
export enum RewardState {
  Locked,
  Claimable,
  Claimed,
}

export type Reward = [level: number, state: RewardState]

const COUNT_COLOR = '#F4B44E'

/** A player who has none gets the empty record. */
export function ownAchievements(): AchievementInfo {
  const { userInfo } = GlobalValue
  if (userInfo.achievement?.ach) return userInfo.achievement
  userInfo.achievement = { ach: {}, exp: 0, level: 0, show: [], newly: {}, bonusInfo: { bonus: 0, bonusLevel: 0 } }
  return userInfo.achievement
}

export function progressOf(id: number): { num: number; times: number[] } {
  const { num = 0, times = [] } = ownAchievements().ach[id] ?? {}
  return { num, times }
}

/** An entry for each row of the table, in the order in which they are shown. */
export function freshEntries(): AchIdInfo[] {
  const table = AchievementIDConfig.inst
  const entries = table.dicList.map((data) => Object.assign(new AchIdInfo(), { data }))
  for (const entry of entries) table.updateAchInfo(ownAchievements(), entry, true)
  table.sortList(entries)
  return entries
}

/** Opens the window in which the player chooses the achievements that others see. false: he has none, and a toast says so. */
export function chooseShowcase(): boolean {
  const hasReached = freshEntries().some(({ lv }) => lv > 0)
  if (hasReached) openAchiPopup(AchiPopup.Showcase)
  else Toasts.show('当前还未解锁成就，无法对外展示哦！')
  return hasReached
}

/** After a level with a big reward, no further level reward is offered until the big one is claimed. */
export function nextRewards({ level, bonusInfo }: Pick<AchievementInfo, 'level' | 'bonusInfo'>): Record<RewardKind, Reward> {
  const { bonus = 0, bonusLevel = 0 } = bonusInfo ?? {}
  const levels = AchievementlevelUpExpConfig.inst
  const rewardAt = (next: number): Reward => [next, level >= next ? RewardState.Claimable : RewardState.Locked]
  const isBlocked = levels.getTypeData(bonus)?.bonusLevel && bonusLevel < bonus
  const isLast = bonus >= (levels.dicList.at(-1)?.level ?? 0)
  const nextBig = bonusLevel > bonus ? -1 : levels.getBigBonusLevel(bonusLevel + 1)
  return {
    [RewardKind.Level]: isBlocked || isLast ? [bonus, RewardState.Claimed] : rewardAt(bonus + 1),
    [RewardKind.Big]: nextBig < 0 ? [bonusLevel, RewardState.Claimed] : rewardAt(nextBig),
  }
}

/** The next threshold, or the last when all are reached. */
export function thresholdOf(row: AchievementIDTypeData, count: number): number {
  return row.limit[Math.min(row.getLevel(count), row.limit.length - 1)]
}

export function describeAchievement(row: AchievementIDTypeData, count: number): Tagged {
  return Tagged.of(row.desc.replaceAll('m', String(thresholdOf(row, count)))).replace(/n/g, () => StringUtil.toUbbHEX(count, COUNT_COLOR))
}

export function dayOfAchievement(seconds: number): string {
  return DateUtil.millisecondsToDate(seconds * 1000, 'yyyy.MM.dd')
}
