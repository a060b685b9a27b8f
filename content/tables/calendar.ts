/** The dates of the sample's rows, in UTC+8. What has no reason to end stays open for good. */
import { DAY_MS, UTC8_MS, WEEK_MS } from '#common/durations'

/** The day for which the tables are written. Tests fix it. */
const TODAY = Date.parse(process.env.WISPWOLD_DAY ?? '') || Date.now()

/** Monday, 5 January 2026. */
export const FIRST_MONDAY = Date.UTC(2026, 0, 5) - UTC8_MS
/** Start of offers that have always been there. */
export const LONG_AGO = Date.UTC(2024, 0, 1) - UTC8_MS
const MONTH = new Date(TODAY).getUTCMonth()
/**
 * The days of what is running. It has no end, but pages show two dates, without their years: so these lie around the day for which the
 * tables are written, and nobody thinks that an offer is over, about to close or still to come.
 */
export const RUNNING = { start: Date.UTC(2025, MONTH, 1) - UTC8_MS, end: Date.UTC(2100, MONTH + 6, 1) - UTC8_MS }

export function mondayOf(time: number): number {
  return FIRST_MONDAY + Math.floor((time - FIRST_MONDAY) / WEEK_MS) * WEEK_MS
}

/** For what has to end before long: eight weeks after the Monday of the week in which the tables are written. */
export function nearEnd(today = TODAY): number {
  return mondayOf(Math.max(today, FIRST_MONDAY + 2 * WEEK_MS)) + 8 * WEEK_MS
}

/** The evenings on which the lantern festival begins and, a week later, ends: this year's until it is over, then the next. */
export function lanternNights(today = TODAY): [first: number, over: number] {
  const year = new Date(today + UTC8_MS).getUTCFullYear()
  const [night, next] = [year, year + 1].map((one) => Date.UTC(one, 1, 20, 18) - UTC8_MS)
  const first = today < night + WEEK_MS ? night : next
  return [first, first + WEEK_MS]
}

/**
 * Seasons last three months, in the ranked mode as in the pass. They begin on a 20th, so that the tests' clock stands in the last week
 * of one, when the season's sprint is listed.
 */
const SEASON = { months: [1, 4, 7, 10], day: 20 }
/** As the rankings write them: "1:20". */
export const seasonStarts = SEASON.months.map((month) => `${month}:${SEASON.day}`)

export interface Season {
  /** Counted from 1, which began in October 2025. */
  id: number
  start: number
  /** The season's last second. */
  end: number
}

function season(id: number): Season {
  const startOf = (one: number) => Date.UTC(2025, SEASON.months[3] - 1 + 3 * (one - 1), SEASON.day) - UTC8_MS
  return { id, start: startOf(id), end: startOf(id + 1) - 1000 }
}

export function seasonAt(time: number): Season {
  let id = 1
  while (season(id + 1).start <= time) id++
  return season(id)
}

/** From the first season to five years from now, for a server that runs on. */
export function seasons(today = TODAY): Season[] {
  return Array.from({ length: seasonAt(today).id + 5 * SEASON.months.length }, (_, i) => season(i + 1))
}

/** The sprint is listed while at most seven days are left after the present one. */
export function sprintStart({ end }: Season): number {
  return end + 1000 - WEEK_MS - DAY_MS
}

/** After the season in which the tables are written. */
export function nextSeasonStart(today = TODAY): number {
  return seasonAt(today).end + 1000
}

function fieldsOf(time: number): number[] {
  const date = new Date(time + UTC8_MS)
  return [date.getUTCFullYear(), date.getUTCMonth() + 1, date.getUTCDate(), date.getUTCHours(), date.getUTCMinutes(), date.getUTCSeconds()]
}

const two = (field: number) => String(field).padStart(2, '0')

/** The ways in which the tables' columns write a date. */
export const written = {
  /** "2026~1~5~0~0~0" */
  tilde: (time: number) => fieldsOf(time).join('~'),
  /** "2026.1.5" */
  dotted: (time: number) => fieldsOf(time).slice(0, 3).join('.'),
  /** "2026/1/5 00:00:00" */
  slashed: (time: number) => `${fieldsOf(time).slice(0, 3).join('/')} ${fieldsOf(time).slice(3).map(two).join(':')}`,
  /** "2026-1-5-0-0-0" */
  dashed: (time: number) => fieldsOf(time).join('-'),
  /** "1月5日" */
  spoken: (time: number) => `${fieldsOf(time)[1]}月${fieldsOf(time)[2]}日`,
  /** "20260105000000" */
  inDigits: (time: number) => fieldsOf(time).map(two).join(''),
  /** 20260105 */
  digits: (time: number) => Number(fieldsOf(time).slice(0, 3).map(two).join('')),
}
