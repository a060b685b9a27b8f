/** The sample's trailer never runs out: when its day has come, it announces a new one. */

import { DAY_SECONDS } from '#common/durations'
import { midnightBefore } from '#server/days'
import type { ActivityRules } from '#server/PlayerActivity'

const DAYS_AHEAD = 3

export default {
  id: 26,
  createRecord: ({ game }) => ({ startTime: game.seconds }),
  refresh(activity) {
    const { record, game } = activity
    if (game.seconds >= midnightBefore(record.startTime) + DAYS_AHEAD * DAY_SECONDS) activity.update({ startTime: game.seconds })
  },
} satisfies ActivityRules<{ startTime: number }>
