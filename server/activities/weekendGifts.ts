/** Each purchase opens a period: a bonus at once, and one for each of the next weekend days. */

import { ActivityId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { midnightBefore, mondayBefore } from '#server/days'
import type { ActivityRules, PlayerActivity, RewardOf } from '#server/PlayerActivity'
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

/** The first day of a period that is bought now, after these. */
function nextStart({ args, game }: PlayerActivity<Weekends>, time: Weekends['time']): number {
  const afterTheLast = time.map(([start]) => weekendDay(start, args.weekBonus.length))
  return Math.max(weekendDay(midnightBefore(game.seconds) + DAY_SECONDS, 0), ...afterTheLast)
}

/** The bonus for paying, of all periods in which it waits. */
const PAID = 0

/** The gifts of all periods count on from 1. At the activity's end none has to wait for its day. */
const giftOf: RewardOf<Weekends> = (activity, key) => {
  const { time, reward, flag } = activity.record
  const { payBonus, weekBonus } = activity.args
  if (key === PAID) {
    const waiting = flag.filter(Boolean).length
    return [{ isReached: waiting, isClaimed: flag.length > 0 && !waiting }, { money: payBonus.money * waiting }, { flag: flag.map(() => 0) }]
  }
  const [period, day] = [Math.floor((key - 1) / weekBonus.length), (key - 1) % weekBonus.length]
  const isDue = activity.hasEnded || weekendDay(time[period]?.[0], day) <= activity.game.seconds
  const state = { isReached: !!time[period] && isDue, isClaimed: reward[period] & (1 << day) }
  return [state, weekBonus[day], { reward: reward.map((bits, i) => (i === period ? bits | (1 << day) : bits)) }]
}

export default {
  id: ActivityId.WeekendGifts,
  productID: PRODUCTS.weekend,
  createRecord: (): Weekends => ({ time: [], reward: [], flag: [] }),
  rewards: [({ record, args }) => Array.from({ length: 1 + record.time.length * args.weekBonus.length }, (_, key) => key), giftOf],
  /** A period that begins later than one that is bought now was bought while the clock of this computer was ahead. */
  refresh(activity) {
    const time: Weekends['time'] = []
    for (const [start] of activity.record.time) time.push([Math.min(start, nextStart(activity, time))])
    activity.update({ time })
  },
  onEvent(activity, { type, productID }) {
    if (type !== 'recharge' || productID !== PRODUCTS.weekend) return
    const { time, reward, flag } = activity.record
    const days = activity.args.weekBonus.length
    // Periods whose gifts have all been taken are dropped.
    const open = <Entry>(entries: Entry[]) => entries.filter((_, period) => flag[period] || reward[period] < 2 ** days - 1)
    activity.update({ time: [...open(time), [nextStart(activity, time)]], reward: [...open(reward), 0], flag: [...open(flag), 1] })
  },
  opers: {
    openUi: (activity) => activity.push(),
    getReward: (activity) => activity.claim(...giftOf(activity, PAID)),
    getweekReward(activity, { index = 0, idx = 0 }) {
      const gifts: Body[] = activity.args.weekBonus
      if (!entryOf(activity.record.time, idx - 1)) return refuse('尚未购买周末礼包')
      if (!entryOf(gifts, index - 1)) return refuse('该奖励不存在')
      return activity.claim(...giftOf(activity, (idx - 1) * gifts.length + index))
    },
  },
} satisfies ActivityRules<Weekends>
