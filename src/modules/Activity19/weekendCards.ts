/** The calendar of the weekend gifts, on the servers' clock. */

import { hasBit } from '#common/CBitOperation'
import { dayNumber } from '#common/serverDays'
import { firstGiftDay, getStartDate, nextWeekendDay } from '#models/activity/activityStates'
import type { ClaimState } from '#widgets/features/ClaimButton'
import { claimState } from '#widgets/features/ClaimButton'

/** An entry for each period that was bought, the oldest first. */
export interface Weekends {
  time: [start: number][]
  /** A bit for each claimed day. */
  reward: number[]
  /** Not 0 while the bonus for the purchase isn't claimed. */
  flag: number[]
}

export interface WeekendCard {
  /** Both from 0: the period, and the gift in it. */
  period: number
  gift: number
  day: Date
  state: ClaimState
}

/** The gifts of all periods. Before the first purchase, those that it would bring. */
export function weekendCards({ time = [], reward }: Partial<Weekends>, gifts: number, today: Date): WeekendCard[] {
  const firstDays = time.map(([start], period) => firstGiftDay(start, period))
  if (firstDays.length === 0) firstDays.push(getStartDate(today))
  return firstDays.flatMap((first, period) => {
    let day = first
    return Array.from({ length: gifts }, (_, gift) => {
      if (gift > 0) day = nextWeekendDay(day)
      return { period, gift, day, state: claimState(hasBit(reward?.[period], gift), dayNumber(day) <= dayNumber(today)) }
    })
  })
}
