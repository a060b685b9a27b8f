/*
 * Gives out the login rewards by day, strictly in order, with one bit of `sevenDaysFlag` for each
 * claimed day.
 */
import { loginRewards } from '#content/tables/loginRewards'
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, updateUser } from '#server/belongings'

const CHOICE_DAY = 2

export const WispwoldArea: Answers = {
  /** `flag` counts only on the day of the choice: later days follow what was chosen then. */
  getReward(player, { day = 0, flag }, game) {
    const { sevenDaysFlag, totalLoginDay } = player.userInfo
    // Day 0, also the default, reads index -1 and is refused as a missing reward.
    const rewards = loginRewards[day - 1]
    if (!rewards || day > totalLoginDay) return refuse('还没到领取时间呢')
    const bit = 1 << (day - 1)
    if (sevenDaysFlag & bit) return refuse('该奖励已领取')
    // All earlier days must be claimed: day 3 has bit 4 and needs a flag of exactly 3.
    if (sevenDaysFlag !== bit - 1) return refuse('请先领取之前的奖励')
    const sevenDaysGet = day === CHOICE_DAY ? Number(flag === 1) : player.userInfo.sevenDaysGet
    const [usual, reversed = usual] = rewards
    updateUser(player, { sevenDaysFlag: sevenDaysFlag | bit, sevenDaysGet }, game)
    grant(player, (sevenDaysGet ? reversed : usual).bonus, game)
  },
}
