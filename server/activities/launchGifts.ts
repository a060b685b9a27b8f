/** For those who took part in the test phases: a gift for each day since the launch, and a skin to choose. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

interface Launch {
  /** By phase. `reward` has a bit for each day. */
  [phase: number]: { reach: number; reward: number; flag: number; selectID?: number } | undefined
  /** How many have come due. */
  day: number
}

const CHOICE = 3

/** Numbers the gifts of all phases. No phase has that many days. */
const PHASE = 100

const giftOf: RewardOf<Launch> = ({ args, record }, key) => {
  const [phase, index] = [Math.floor(key / PHASE), key % PHASE]
  const entry = entryOf(record, phase)
  const bit = 1 << (index - 1)
  const state = { isReached: entry?.reach && index <= record.day, isClaimed: (entry?.reward ?? 0) & bit }
  return [state, entry && entryOf<Body>(args.dayBonus[phase], index - 1), entry ? { [phase]: { ...entry, reward: entry.reward | bit } } : {}]
}

export default {
  id: ActivityId.TestPhases,
  createRecord: ({ isSeasoned }): Launch => (isSeasoned ? { day: 2, 1: { reach: 1, reward: 1, flag: 3 }, 2: { reach: 1, reward: 0, flag: 3 } } : { day: 1 }),
  rewards: [({ args }) => Object.entries<Body[]>(args.dayBonus).flatMap(([phase, days]) => days.map((_, i) => Number(phase) * PHASE + i + 1)), giftOf],
  newDay: (activity) => activity.update({ day: activity.isFirstDay ? 1 : activity.record.day + 1 }),
  opers: {
    getReward(activity, { phase = 0, index = 0 }) {
      if (!entryOf(activity.record, phase)) return refuse('未达领取条件')
      return activity.claim(...giftOf(activity, phase * PHASE + index))
    },
    selectReward(activity, { selectID }) {
      const entry = activity.record[CHOICE]
      if (!entry?.reach || (selectID !== 1 && selectID !== 2)) return refuse('未达领取条件')
      if (entry.selectID) return refuse('已经选择过了')
      activity.update({ [CHOICE]: { ...entry, selectID } })
    },
  },
} satisfies ActivityRules<Launch>
