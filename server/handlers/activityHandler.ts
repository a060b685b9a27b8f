import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rows } from '#server/tables'

/** What a record begins with, beside being unseen. */
const firstFields: Record<number, () => Body> = {
  1: () => ({ value: 0, flag: 0, time: 0 }),
  3: () => ({ data: {} }),
  5: () => ({ finish: {}, task: {}, index: 0 }),
  20: () => ({ finish: [], task: {} }),
}

/** By activity id: one for each activity that is open. */
function recordsOf(player: Player): Record<number, Body> {
  const records = player.part<Record<number, Body>>('activities', () => ({}))
  for (const { id = 0, isOpen } of rows('activity')) if (isOpen) records[id] ??= { commIndex: 0, ...firstFields[id]?.() }
  return records
}

/** After the login: it brings none of them. */
export function pushAllActivities(player: Player, game: Game): void {
  game.push(player, 'msgActivityUpdate', { isAllActivity: true, ...recordsOf(player) })
}

/** The client hears of every change by a push of the whole record. */
export function updateActivity(player: Player, id: number, fields: Body, game: Game): void {
  game.push(player, 'msgActivityUpdate', { [id]: Object.assign(recordsOf(player)[id], fields) })
}

export const WispwoldArea: Answers = {
  doActivity(player, { activityID, oper, flag }, game) {
    const id = Number(activityID)
    const record = recordsOf(player)[id]
    if (!record) return refuse('活动未开启')
    // Flags count from 1.
    if (oper !== 'setCommIndex' || !(flag >= 1 && flag <= 31)) return refuse('该活动不支持此操作')
    updateActivity(player, id, { commIndex: record.commIndex | (1 << (flag - 1)) }, game)
  },
}
