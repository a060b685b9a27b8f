/** What cells name, and under which fields: the same ones in all tables. */
import { DateUtil } from '#common/DateUtil'
import { UIDefine } from '#common/define/UIDefine'
import { isSign } from '#content/ui/kit/signs'
import { ActivityCenterDisplayRule } from '#models/activity/ActivityCenterDisplayRule'
import { openRules } from '#tables/readers/SelectModeConfig'
import type { TableName } from '#tables/tableColumns'
import type { Row } from './sample'

type Value = string | number

interface Kind {
  /** Where it stands, such as "activity.activityRuleArg.bonus.itemList.id". */
  at: RegExp
  /** Missing for ids of the table of that name. What the client doesn't know here, it takes for closed or hidden, without a word. */
  isKnown?: (value: Value, path: string) => boolean
}

const kinds: Record<string, Kind> = {
  item: { at: /\.itemList\.id$/ },
  role: { at: /\.roleList\.id$/ },
  skin: { at: /\.skinList\.id$/ },
  displayRule: { at: /\.displayRule$/, isKnown: (name) => ActivityCenterDisplayRule.isRule(String(name)) },
  openRule: { at: /\.openRule$/, isKnown: (name) => name in openRules },
  icon: { at: /^(item|shop|skill|status|rewardGuide)\.icon$|^(sprayPaint|sticker)\.resId$|^gift\.fxRes$/, isKnown: (name) => isSign(String(name)) },
  module: { at: /\.notifyName$/, isKnown: (name) => name in UIDefine },
  date: {
    at: /\.(startTime|endTime|firstLoginTime|redPacketTime|festivalList|loginDate|vanishDate|stopRefreshDate|overDate)$|^activity40\.condition\.time$/,
    isKnown: isDate,
  },
  time: { at: /\.(timeList|festivalTimeList)$/, isKnown: (text) => /^([01]?\d|2[0-4]):[0-5]\d$/.test(String(text)) },
  trainingOpen: { at: /\.trainingOpen$/, isKnown: (value, path) => /^[01]$/.test(String(value)) || isDate(value, path) },
}

/** Where something else than "~" stands between the numbers of a date. */
const SEPARATORS: [at: RegExp, separator: string | RegExp][] = [
  [/^activity14\./, '.'],
  [/^treasure\./, /\D+/],
  [/\.(stopRefreshDate|overDate)$/, '-'],
]
const LARGEST = [9999, 12, 31, 24, 59, 59]
/** Their dates need the time of day, or may leave its numbers out after a "~". */
const WITH_TIME = /^pass_check_season\./
const WITH_GAPS = /^activity\./

/** Numbers are days, such as 20260105. */
function isDate(value: Value, path: string): boolean {
  const separator = SEPARATORS.find(([at]) => at.test(path))?.[1] ?? '~'
  const parts = typeof value === 'number' ? [value / 10_000, (value / 100) % 100, value % 100].map(Math.floor) : value.split(separator)
  const day = DateUtil.configToDate(parts.slice(0, 3).join('~')).getDate()
  // The 31st of a shorter month would be a day of the next one.
  const hasAll = parts.length >= (WITH_TIME.test(path) ? LARGEST.length : 3) && (WITH_GAPS.test(path) || parts.every((part) => part !== ''))
  return hasAll && day === Number(parts[2]) && parts.every((part, i) => Number(part) <= LARGEST[i])
}

export interface CellName {
  column: string
  kind: string
  name: string
  /** undefined: it is an id of the table `kind`. */
  isKnown?: boolean
}

export function* namesIn(table: TableName, row: Row): Generator<CellName> {
  for (const [path, value] of fieldsOf(row, table)) {
    for (const [kind, { at, isKnown }] of Object.entries(kinds)) {
      if (value && at.test(path)) yield { column: path.split('.')[1], kind, name: String(value), isKnown: isKnown?.(value, path) }
    }
  }
}

/** Numbers and words, each with its path. Entries of a list have that of the list. */
function* fieldsOf(cells: object, path: string): Generator<[path: string, value: Value]> {
  for (const [name, value] of Object.entries(cells)) {
    const at = Array.isArray(cells) ? path : `${path}.${name}`
    if (typeof value === 'object' && value) yield* fieldsOf(value, at)
    else yield [at, value]
  }
}
