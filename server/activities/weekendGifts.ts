/** Each purchase opens a period: a bonus at once, and one for each of the next weekend days. */

import { ActivityId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { midnightBefore, mondayBefore } from '#server/days'
import type { ActivityRules } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

/** An entry for each period, the oldest first. */
interface Weekends {
  /** For each period its first day. */
  time: [start: number][]
  /** A bit for each claimed day. */
  reward: number[]
  /** 1 while the bonus for paying waits. */
  flag: number[]
}

/** The midnight that begins the first Saturday or Sunday from `from` on, that day included, or the one `later` weekend days after it. */
function weekendDay(from: number, later: number): number {
  const saturday = mondayBefore(from) + 5 * DAY_SECONDS
  const days = later + Number(from >= saturday + DAY_SECONDS)
  return saturday + (Math.floor(days / 2) * 7 + (days % 2)) * DAY_SECONDS
}

export default {
  id: ActivityId.WeekendGifts,
  createRecord: (): Weekends => ({ time: [], reward: [], flag: [] }),
  onEvent(activity, { type, productID }) {
    if (type !== 'recharge' || productID !== PRODUCTS.weekend) return
    const { time, reward, flag } = activity.record
    const days = activity.args.weekBonus.length
    const afterTheLast = time.map(([start]) => weekendDay(start, days))
    const start = Math.max(weekendDay(midnightBefore(activity.game.seconds) + DAY_SECONDS, 0), ...afterTheLast)
    // Periods whose gifts have all been taken are dropped.
    const open = <Entry>(entries: Entry[]) => entries.filter((_, period) => flag[period] || reward[period] < 2 ** days - 1)
    activity.update({ time: [...open(time), [start]], reward: [...open(reward), 0], flag: [...open(flag), 1] })
  },
  opers: {
    openUi: (activity) => activity.push(),
    getReward(activity) {
      const { flag } = activity.record
      const waiting = flag.filter(Boolean).length
      const bonus = { money: activity.args.payBonus.money * waiting }
      return activity.claim({ isReached: waiting, isClaimed: flag.length > 0 && !waiting }, bonus, { flag: flag.map(() => 0) })
    },
    getweekReward(activity, { index = 0, idx = 0 }) {
      const { time, reward } = activity.record
      const period = entryOf(time, idx - 1)
      if (!period) return refuse('尚未购买周末礼包')
      const bit = 1 << (index - 1)
      const state = { isReached: weekendDay(period[0], index - 1) <= activity.game.seconds, isClaimed: reward[idx - 1] & bit }
      return activity.claim(state, entryOf<Body>(activity.args.weekBonus, index - 1), { reward: reward.map((bits, i) => (i === idx - 1 ? bits | bit : bits)) })
    },
  },
} satisfies ActivityRules<Weekends>
