import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { fileReport } from '#server/managers/reports'
import type { Player } from '#server/Player'
import { rowOf } from '#server/tables'

const reportsOf = (player: Player) => player.part('reports', () => ({ today: 0 }))

export function newDay(player: Player): object {
  reportsOf(player).today = 0
  return {}
}

export const WispwoldArea: Answers = {
  tipOff(player, { beUserID, ids = [] }, game) {
    if (beUserID === player.userID) return refuse('不能举报自己')
    const reports = reportsOf(player)
    if (reports.today >= rowOf('comm', 'tipOff')?.list?.dayLimit) return refuse('今天的举报次数已用完')
    reports.today++
    fileReport(player, game.findPlayer(beUserID), ids, game)
    return { code: 0 }
  },
}
