/*
 * Keeps the reports about a player with the accused, not with the one who reports. Filing appends
 * an open record, and closing finds it by its number in the same list and changes it in place.
 */
import { UTC8_MS } from '#common/durations'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

interface Report {
  rid: number
  time: string
  userID: string
  beUserID: string
  memo: { ids: number[] }
  /** 1: dealt with. */
  state: number
  handleResult?: string
}

const MAX_KEPT = 100
const MAX_REASONS = 9

/** Oldest first. */
export function reportsAgainst(player: Player): Report[] {
  return player.part<Report[]>('reportsAgainst', () => [])
}

export function fileReport(reporter: Player, accused: Player | undefined, ids: readonly number[], game: Game): void {
  if (!accused) return
  const reports = reportsAgainst(accused)
  // Numbers go on from the last report, not from the length: once the list is full and holds 2 to
  // 101, the next is 102. The time is shifted before formatting, so that the UTC text shows UTC+8,
  // like "03-09 14:05".
  reports.push({
    rid: (reports.at(-1)?.rid ?? 0) + 1,
    time: new Date(game.now() + UTC8_MS).toISOString().slice(5, 16).replace('T', ' '),
    userID: reporter.userID,
    beUserID: accused.userID,
    memo: { ids: ids.slice(0, MAX_REASONS) },
    state: 0,
  })
  if (reports.length > MAX_KEPT) reports.shift()
}

export function closeReport(accused: Player, rid: number | undefined, handleResult: string): void {
  const report = reportsAgainst(accused).find((one) => one.rid === rid)
  if (report) Object.assign(report, { state: 1, handleResult })
}
