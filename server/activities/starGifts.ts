/** Gifts for the stars that a player has as one of the camps. */
import { ActivityId, GameModeID, RoleType } from '#common/define/Enums'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'

interface Gift {
  /** A bit for each camp that has got there: its role type. */
  flag: number
  reward: number
}

const giftOf: RewardOf<Gift> = ({ args, record: { flag, reward } }) => [{ isReached: flag, isClaimed: reward }, args.bonus, { reward: 1 }]

const giftForStars = (id: number): ActivityRules<Gift> => ({
  id,
  createRecord: () => ({ flag: 0, reward: 0 }),
  rewards: [() => [1], giftOf],
  refresh(activity) {
    const { humanStar, ghostStar } = activity.player.userInfo.modeData[GameModeID.free] ?? {}
    const bitOf = (camp: RoleType, stars = 0) => (stars >= activity.args.needStar[camp] ? camp : 0)
    activity.update({ flag: activity.record.flag | bitOf(RoleType.HUMAN, humanStar) | bitOf(RoleType.GHOST, ghostStar) })
  },
  opers: {
    getReward: (activity) => activity.claim(...giftOf(activity, 1)),
  },
})

export default [giftForStars(ActivityId.PalaceMap), giftForStars(ActivityId.FactoryMap)]
