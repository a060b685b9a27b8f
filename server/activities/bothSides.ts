/** A box for each camp that has finished a battle of the event's mode. */
import { ActivityId, RoleType } from '#common/define/Enums'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

/** Both have a bit for each camp: its role type. */
interface Boxes {
  flag: number
  reward: number
}

const boxOf: RewardOf<Boxes> = ({ args, record: { flag, reward } }, camp) => [
  { isReached: flag & camp, isClaimed: reward & camp },
  entryOf(args.campBonus, camp),
  { reward: reward | camp },
]

export default {
  id: ActivityId.NewMapEvent,
  createRecord: ({ isSeasoned }): Boxes => ({ flag: isSeasoned ? RoleType.HUMAN : 0, reward: 0 }),
  rewards: [() => [RoleType.HUMAN, RoleType.GHOST], boxOf],
  onEvent(activity, { type, mode, roleType }) {
    if (type === 'finishCombat' && mode === activity.args.mode) activity.update({ flag: activity.record.flag | roleType })
  },
  opers: {
    getReward: (activity, { camp = 0 }) => activity.claim(...boxOf(activity, camp)),
  },
} satisfies ActivityRules<Boxes>
