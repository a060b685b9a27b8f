/** For those who took part in the test phases: a gift for each day since the launch, and a skin to choose. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { ActivityRules } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

interface Launch {
  /** By phase. `reward` has a bit for each day. */
  [phase: number]: { reach: number; reward: number; flag: number; selectID?: number } | undefined
  /** How many have come due. */
  day: number
}

const CHOICE = 3

export default {
  id: ActivityId.TestPhases,
  createRecord: ({ isSeasoned }): Launch => (isSeasoned ? { day: 2, 1: { reach: 1, reward: 1, flag: 3 }, 2: { reach: 1, reward: 0, flag: 3 } } : { day: 1 }),
  newDay: (activity) => activity.update({ day: activity.record.day + 1 }),
  opers: {
    getReward(activity, { phase = 0, index = 0 }) {
      const entry = entryOf(activity.record, phase)
      if (!entry) return refuse('未达领取条件')
      const bit = 1 << (index - 1)
      const state = { isReached: entry.reach && index <= activity.record.day, isClaimed: entry.reward & bit }
      return activity.claim(state, entryOf<Body>(activity.args.dayBonus[phase], index - 1), { [phase]: { ...entry, reward: entry.reward | bit } })
    },
    selectReward(activity, { selectID }) {
      const entry = activity.record[CHOICE]
      if (!entry?.reach || (selectID !== 1 && selectID !== 2)) return refuse('未达领取条件')
      if (entry.selectID) return refuse('已经选择过了')
      activity.update({ [CHOICE]: { ...entry, selectID } })
    },
  },
} satisfies ActivityRules<Launch>
