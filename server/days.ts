/** Days and weeks change at midnight in UTC+8, where the servers stand. Times are in seconds. */
import { DAY_SECONDS, UTC8_SECONDS } from '#common/durations'
import { mondayOf } from '#content/tables/calendar'

export function midnightBefore(seconds: number): number {
  return seconds - ((seconds + UTC8_SECONDS) % DAY_SECONDS)
}

export function mondayBefore(seconds: number): number {
  return mondayOf(seconds * 1000) / 1000
}
