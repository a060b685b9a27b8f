/** A skin for a grade in both camps and a number of wins. */
import { ActivityId, GameModeID, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import type { ActivityRules, PlayerActivity, Reward } from '#server/PlayerActivity'

interface SeasonSkin {
  humanStar: number
  ghostStar: number
  winCnt: number
  /** 1: the skin is taken. */
  flag: number
  /** 1: it is listed. */
  index: number
}

function seasonSkinOf({ record, args }: PlayerActivity<SeasonSkin>): Reward<SeasonSkin> {
  const { humanStar, ghostStar, winCnt, flag } = record
  const { needStar, needWinCnt, bonus } = args
  const isReached = humanStar >= needStar[RoleType.HUMAN] && ghostStar >= needStar[RoleType.GHOST] && winCnt >= needWinCnt
  return [{ isReached, isClaimed: flag }, bonus, { flag: 1 }]
}

/** The page shows it beside the goal. */
const upToGoal = (winCnt: number, { args }: PlayerActivity<SeasonSkin>) => Math.min(winCnt, args.needWinCnt)

export default {
  id: ActivityId.SeasonSkin,
  createRecord: ({ isSeasoned }) => ({ humanStar: 0, ghostStar: 0, winCnt: isSeasoned ? 9 : 0, flag: 0, index: 1 }),
  refresh(activity) {
    const { humanStar = 0, ghostStar = 0 } = activity.player.userInfo.modeData[GameModeID.free] ?? {}
    activity.update({ humanStar, ghostStar, winCnt: upToGoal(activity.record.winCnt, activity) })
  },
  onEvent(activity, { type, result }) {
    if (type === 'finishCombat' && result === BattleResult.WON) activity.update({ winCnt: upToGoal(activity.record.winCnt + 1, activity) })
  },
  opers: {
    getReward: (activity) => activity.claim(...seasonSkinOf(activity)),
    setWinCnt: (activity, { winCnt }) => activity.update({ winCnt: Number(winCnt ?? 0) }),
  },
} satisfies ActivityRules<SeasonSkin>
