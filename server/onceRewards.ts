/** Rewards of the player's handler that an account gets once. */

import { GameModeID } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, updateUser } from '#server/belongings'
import { rowOf } from '#server/tables'

const PHONE_BIT = 1

const gamesIn = (userInfo: Body, field: string, ...modes: GameModeID[]) => modes.reduce((sum, mode) => sum + (userInfo.modeData[mode]?.[field] ?? 0), 0)

/** The entries of the reward guide that are claimed in the guide itself. */
const guideProgress: Record<number, ((userInfo: Body) => number) | undefined> = {
  2: (userInfo) => gamesIn(userInfo, 'ghostWinCnt', GameModeID.free, GameModeID.match5v1),
  3: (userInfo) => gamesIn(userInfo, 'completeGameCnt', GameModeID.free, GameModeID.match5v1),
  4: (userInfo) => gamesIn(userInfo, 'completeGameCnt', GameModeID.free),
}

export const onceRewardAnswers: Answers = {
  /** Only the channel knows whether a phone is bound, and this server has no channel to ask. */
  mobileBindingReward(player, _request, game) {
    const { serverIndex = {} } = player.userInfo
    if (serverIndex[1] & PHONE_BIT) return refuse('奖励已领取')
    updateUser(player, { serverIndex: { ...serverIndex, 1: serverIndex[1] | PHONE_BIT } }, game)
    grant(player, rowOf('comm', 'mobileBindingReward')?.list.bonus, game)
  },

  rewardGuideHandle(player, { oper, args: { id = 0 } = {} }, game) {
    const row = rowOf('rewardGuide', id)
    const progress = row && guideProgress[id]?.(player.userInfo)
    const finish = player.userInfo.rewardGuide?.finish ?? {}
    if (oper !== 'getBonus' || !row || progress === undefined) return refuse('该奖励不存在')
    if (finish[id]) return refuse('奖励已领取')
    if (progress < row.condition.num) return refuse('尚未达成领取条件')
    updateUser(player, { rewardGuide: { finish: { ...finish, [id]: 1 } } }, game)
    grant(player, row.arg.bonus, game)
  },
}
