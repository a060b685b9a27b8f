/** Days and weeks change at midnight in UTC+8, where the servers stand. Times are in seconds. */
import { DAY_SECONDS, UTC8_SECONDS } from '#common/durations'
import { mondayOf } from '#content/tables/calendar'

export function midnightBefore(seconds: number): number {
  return seconds - ((seconds + UTC8_SECONDS) % DAY_SECONDS)
}

/** A number for each month, which it doesn't share with that of another year. */
export function monthOf(seconds: number): number {
  const date = new Date((seconds + UTC8_SECONDS) * 1000)
  return 12 * date.getUTCFullYear() + date.getUTCMonth()
}

export function mondayBefore(seconds: number): number {
  return mondayOf(seconds * 1000) / 1000
}
