/** Days and weeks change at midnight in UTC+8, where the servers stand. Times are in seconds. */
import { mondayOf } from '#content/tables/calendar'

export const DAY = 86_400
export const UTC8 = 8 * 3600

export function midnightBefore(seconds: number): number {
  return seconds - ((seconds + UTC8) % DAY)
}

export function mondayBefore(seconds: number): number {
  return mondayOf(seconds * 1000) / 1000
}
