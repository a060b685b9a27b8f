/*
 * Answers what the season pass screens ask about tasks, challenges, levels and exchange goods. It
 * keeps no copy of the player's record: the getters read it from GlobalValue.userInfo when asked,
 * so results follow a replaced record without any reset. The record's vs picks the season row,
 * whose table names choose between two configs for each topic, and lists and sums are computed
 * from the chosen config.
 */
import { GlobalValue } from '#common/GlobalValue'
import type { PassCheckInfo } from '#models/vo/PassCheckInfo'
import { PassCheckChallenge1Config } from '#tables/readers/PassCheckChallenge1Config'
import type { PassCheckChallengeTypeData } from '#tables/readers/PassCheckChallengeConfig'
import { PassCheckChallengeConfig } from '#tables/readers/PassCheckChallengeConfig'
import { PassCheckExchange1Config } from '#tables/readers/PassCheckExchange1Config'
import type { PassCheckExchangeTypeData } from '#tables/readers/PassCheckExchangeConfig'
import { PassCheckExchangeConfig } from '#tables/readers/PassCheckExchangeConfig'
import { PassCheckLevel1Config } from '#tables/readers/PassCheckLevel1Config'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'
import { PassCheckLevelConfig } from '#tables/readers/PassCheckLevelConfig'
import type { PassCheckSeasonTypeData } from '#tables/readers/PassCheckSeasonConfig'
import { PassCheckSeasonConfig } from '#tables/readers/PassCheckSeasonConfig'
import { PassCheckTask1Config } from '#tables/readers/PassCheckTask1Config'
import type { PassCheckTaskTypeData } from '#tables/readers/PassCheckTaskConfig'
import { PassCheckTaskConfig } from '#tables/readers/PassCheckTaskConfig'

const DEFAULT_CHALLENGES = 5

/** The season pass as its screens see it: the player's record, and the tables that his season names. */
export class PassCheckModel {
  static readonly inst = new PassCheckModel()
  readonly maxLevel = 100

  get pass(): PassCheckInfo {
    return GlobalValue.userInfo.passCheck
  }

  get season(): PassCheckSeasonTypeData | null {
    // A record whose vs is missing or 0 counts as season 1.
    return PassCheckSeasonConfig.inst.getTypeData(this.pass.vs || 1, false)
  }

  /** Grows with every week of the season. */
  get weekExpCap(): number {
    const { weekExpLimit = 0, incWeekExpLimit = 0 } = this.season ?? {}
    // Week 1 adds nothing: with a limit of 1000 and an increment of 200, week 3 gives 1000 + 200 *
    // 2 = 1400. Without a season row the cap is 0.
    return weekExpLimit + incWeekExpLimit * ((this.pass.week || 1) - 1)
  }

  // --- tasks

  passCheckTaskTD(id: number): PassCheckTaskTypeData | null {
    // Only this exact name selects the second table; any other name, or no season row, falls back
    // to the default. Challenges, levels and exchange goods are chosen the same way.
    return (this.season?.passCheckTaskName === 'pass_check_task_1' ? PassCheckTask1Config : PassCheckTaskConfig).inst.getTypeData(id)
  }

  passCheckChallengeConfig(): PassCheckChallengeConfig {
    return (this.season?.passCheckChallengeTaskName === 'pass_check_challenge_task_1' ? PassCheckChallenge1Config : PassCheckChallengeConfig).inst
  }

  passCheckChallengeTD(id: number): PassCheckChallengeTypeData | null {
    return this.passCheckChallengeConfig().getTypeData(id)
  }

  get challengeTaskList(): PassCheckChallengeTypeData[] {
    // Sorts a copy, because sort works in place and would reorder the config's own list.
    return [...this.passCheckChallengeConfig().dicList].sort((a, b) => a.id - b.id)
  }

  get challengeMaxNum(): number {
    return this.challengeTaskList.length || DEFAULT_CHALLENGES
  }

  get hasFinishNum(): number {
    return this.challengeTaskList.filter(({ id }) => this.pass.challengeTask[id]?.finish === 1).length
  }

  /** Whether the reward of a challenge can be claimed. */
  checkGetReward(): boolean {
    return this.challengeTaskList.some(({ id, num }) => {
      const progress = this.pass.challengeTask[id]
      // Reaching num exactly is enough. Challenges without progress, or with finish already 1,
      // don't count.
      return !!progress && progress.finish !== 1 && progress.num >= num
    })
  }

  // --- levels

  passCheckLevelConfig(): PassCheckLevelConfig {
    return (this.season?.passCheckLevelName === 'pass_check_level_1' ? PassCheckLevel1Config : PassCheckLevelConfig).inst
  }

  passCheckLevelTD(level: number): PassCheckLevelTypeData | null {
    return this.passCheckLevelConfig().getTypeData(level)
  }

  getLevelTdList(): readonly PassCheckLevelTypeData[] {
    return this.passCheckLevelConfig().dicList
  }

  getBigLevelTdList(): PassCheckLevelTypeData[] {
    return this.getLevelTdList().filter(({ bigReward }) => bigReward)
  }

  getUpLevelTdList(): PassCheckLevelTypeData[] {
    return this.getLevelTdList().filter(({ advance }) => advance)
  }

  get inheritLevelList(): PassCheckLevelTypeData[] {
    return this.getLevelTdList().filter(({ inheritFlag }) => inheritFlag)
  }

  get inheritMaxLevel(): number {
    return this.passCheckLevelTD(this.maxLevel)?.inheritLevel ?? 0
  }

  /** The levels whose reward can be claimed now. */
  get levelRewardIdList(): number[] {
    // The empty array makes flatMap drop the row, so filtering and mapping happen in one pass.
    return this.getLevelTdList().flatMap((row) => (row.canGetReward ? row.level : []))
  }

  get maxLevelNeedExp(): number {
    const ahead = this.getLevelTdList().filter(({ level }) => level >= (this.pass.level || 1) && level <= this.maxLevel)
    // The sum starts at minus the exp already gained in the current level. At level 98 with 30
    // exp, if rows 98 to 100 ask for 100, 100 and 0, the result is 200 - 30 = 170. Beyond maxLevel
    // no rows are left and it is 0.
    return ahead.length > 0 ? ahead.reduce((sum, { levelUpExp }) => sum + (levelUpExp || 0), -(this.pass.exp || 0)) : 0
  }

  /** How full the bar of the player's level is. At the top it is full. */
  get levelProgress(): { value: number; max: number } {
    const { level, exp } = this.pass
    return level >= this.maxLevel ? { value: 100, max: 100 } : { value: exp || 0, max: this.passCheckLevelTD(level || 1)?.levelUpExp ?? 0 }
  }

  // --- exchange

  passCheckExchConfig(): PassCheckExchangeConfig {
    return (this.season?.passCheckExchangeName === 'pass_check_exchange_1' ? PassCheckExchange1Config : PassCheckExchangeConfig).inst
  }

  get exchangeList(): PassCheckExchangeTypeData[] {
    return [...this.passCheckExchConfig().dicList].sort(this.sortOn)
  }

  /** Sold-out goods come last. */
  sortOn(a: PassCheckExchangeTypeData, b: PassCheckExchangeTypeData): number {
    // The order column only decides between equal limitOrderId values, so (0, 9) comes before (1,
    // 2). It is passed to sort unbound, so it must not use this.
    return a.limitOrderId - b.limitOrderId || a.order - b.order
  }
}
