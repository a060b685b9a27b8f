import { DAY_MS, DAY_SECONDS } from '#common/durations'
import { ServerTime, toServerZone } from '#common/ServerTime'

const WEEKDAYS = '日一二三四五六'
const WEEKDAY_PREFIXES = ['', '周', '星期']

/** Letters of a date pattern, apart from year and weekday. A single letter gives the plain number, a repeated one at least two digits. */
const FIELDS: readonly [letters: RegExp, read: (date: Date) => number][] = [
  [/M+/, (date) => date.getMonth() + 1],
  [/d+/, (date) => date.getDate()],
  [/h+/, (date) => date.getHours()],
  [/H+/, (date) => date.getHours()],
  [/m+/, (date) => date.getMinutes()],
  [/s+/, (date) => date.getSeconds()],
  [/q+/, (date) => Math.floor(date.getMonth() / 3) + 1],
  [/S/, (date) => date.getMilliseconds()],
]

/**
 * Dates and durations. Dates of tables are texts such as "2024~1~5~9~30" in the servers' UTC+8: they become local
 * dates with the same fields, to be compared with `getServerDateValue` of `ServerTime`. Time stamps of server
 * records are true times: `secondsLeft` and `daysLeft` are for them.
 */
export class DateUtil {
  /** A duration as "hh:mm:ss", or only its last 1 or 2 `parts`. Hours are left out while they are 0, unless `padHours` is set. */
  static formatTime(seconds: number, parts = 3, padHours: number | boolean = 0): string {
    const left = Math.max(0, Math.trunc(seconds))
    const hours = Math.trunc(left / 3600)
    let text = twoDigits(left % 60)
    if (parts >= 2) text = `${twoDigits(Math.trunc(left / 60) % 60)}:${text}`
    if (parts >= 3 && (padHours || hours > 0)) text = `${padHours ? twoDigits(hours) : hours}:${text}`
    return text
  }

  /** Local date and time in a pattern such as "yyyy年M月d日 hh:mm"; only the first place of each letter is filled. */
  static millisecondsToDate(milliseconds: number, pattern: string): string {
    const date = new Date(milliseconds)
    let text = pattern
      .replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length))
      .replace(/E+/, (run) => WEEKDAY_PREFIXES[Math.min(run.length, 3) - 1] + WEEKDAYS[date.getDay()])
    for (const [letters, read] of FIELDS) {
      text = text.replace(letters, (run) => (run.length > 1 ? twoDigits(read(date)) : String(read(date))))
    }
    return text
  }

  /** How long ago something was, in its largest unit. */
  static beforeTime(seconds: number): string {
    const days = Math.trunc(seconds / DAY_SECONDS)
    if (days > 0) return `${days}天前`
    const hours = Math.trunc(seconds / 3600)
    if (hours > 0) return `${hours}小时前`
    const minutes = Math.trunc(seconds / 60)
    if (minutes > 0) return `${minutes}分钟前`
    return `${Math.max(1, Math.trunc(seconds))}秒前`
  }

  /** An empty or broken text gives an invalid date: comparisons with it are false. */
  static configToDate(text: string): Date {
    const [year, month, day, hour = 0, minute = 0, second = 0] = text.split('~').map((part) => (part.trim() === '' ? Number.NaN : Number(part)))
    const date = new Date(0)
    // Not by the constructor, which takes a year below 100 for one of the last century.
    date.setFullYear(year, month - 1, day)
    date.setHours(hour, minute, second, 0)
    return date
  }

  static configToMillisecond(text: string): number {
    return DateUtil.configToDate(text).getTime()
  }

  /** Activities that end at midnight name this day as their last one, often with "24:00". */
  static dayBefore(date: Date): Date {
    const day = new Date(date)
    day.setDate(day.getDate() - 1)
    return day
  }

  /** Whole days from one date to another, by the calendar or by the exact time. */
  static getDaysDiff(from: Date, to: Date, byCalendar = true): number {
    // Midnights can be 23 or 25 hours apart where clocks are changed for the summer.
    if (byCalendar) return Math.round((midnight(to) - midnight(from)) / DAY_MS)
    return Math.trunc((to.getTime() - from.getTime()) / DAY_MS)
  }

  static getDaysDiffByMilisecond(from: number, to: number, byCalendar = true): number {
    return DateUtil.getDaysDiff(new Date(from), new Date(to), byCalendar)
  }

  /** Whole days from now to a date of a table. */
  static getDaysLeftByMilisecond(target: number, byCalendar = true): number {
    return DateUtil.getDaysDiffByMilisecond(ServerTime.instance.getServerDateValue(), target, byCalendar)
  }

  static getDaysLeft(target: Date, byCalendar = true): number {
    return DateUtil.getDaysLeftByMilisecond(target.getTime(), byCalendar)
  }

  /** "星期日" for a Sunday. */
  static getWeekdayName(date: Date): string {
    return DateUtil.millisecondsToDate(date.getTime(), 'EEE')
  }

  /** The servers' date and time at a time stamp of a server record, in its local fields: to be compared with `getServerDateValue` of `ServerTime`. */
  static stampToDate(stamp: number): Date {
    return new Date(toServerZone(stamp * 1000))
  }

  /** Seconds, with fractions, until a time stamp of a server record, which is in seconds; below 0 when it has passed. */
  static secondsLeft(stamp: number): number {
    return stamp - ServerTime.instance.getTimeStamp() / 1000
  }

  /** Days until a time stamp of a server record; a day that has begun counts. */
  static daysLeft(stamp: number): number {
    return Math.max(0, Math.ceil(DateUtil.secondsLeft(stamp) / DAY_SECONDS))
  }
}

function twoDigits(n: number): string {
  return String(n).padStart(2, '0')
}

function midnight(date: Date): number {
  return new Date(date).setHours(0, 0, 0, 0)
}
