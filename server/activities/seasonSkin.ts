/** A skin for a grade in both camps and a number of wins. */
import { ActivityId, GameModeID, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import type { ActivityRules, PlayerActivity, RewardOf } from '#server/PlayerActivity'

/**
 * The stars are copies that each refresh overwrites, while the wins are counted here, event by
 * event.
 */
interface SeasonSkin {
  humanStar: number
  ghostStar: number
  winCnt: number
  /** 1: the skin is taken. */
  flag: number
  /** 1: it is listed. */
  index: number
}

/**
 * All three goals must be met together. The result is spread into `claim`: the state, the bonus,
 * and the change that marks it as taken.
 */
const skinOf: RewardOf<SeasonSkin> = ({ record, args }) => {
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
  rewards: [() => [1], skinOf],
  // The stars may also fall again, and a player without a record in this mode has 0. The wins are
  // capped anew, as `setWinCnt` stores its number uncapped.
  refresh(activity) {
    const { humanStar = 0, ghostStar = 0 } = activity.player.userInfo.modeData[GameModeID.free] ?? {}
    activity.update({ humanStar, ghostStar, winCnt: upToGoal(activity.record.winCnt, activity) })
  },
  // A win counts in whatever mode and camp it was fought.
  onEvent(activity, { type, result }) {
    if (type === 'finishCombat' && result === BattleResult.WON) activity.update({ winCnt: upToGoal(activity.record.winCnt + 1, activity) })
  },
  opers: {
    getReward: (activity) => activity.claim(...skinOf(activity, 1)),
    setWinCnt: (activity, { winCnt }) => activity.update({ winCnt: Number(winCnt ?? 0) }),
  },
} satisfies ActivityRules<SeasonSkin>
