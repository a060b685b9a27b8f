import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { mondayBefore } from '#server/days'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { hasBegun } from '#server/periods'
import { finalPlaceOf, followSeason } from '#server/rankedSeason'
import { sendMail } from '#server/social/mail'
import { bandOf, featsOf, placesOf, scoreFor, standings, weekStartOf } from '#server/standings'
import { rowOf, rows } from '#server/tables'

export const onEvent: EventHandler = (player, { type, eliminations = 0 }, game) => {
  // Before the first battle counts.
  weekStartOf(player, game)
  if (type === 'finishCombat') featsOf(player).eliminations += eliminations
}

export function newDay(_player: Player, game: Game): Body {
  followSeason(game)
  return {}
}

export function newWeek(_player: Player, game: Game): Body {
  const monday = mondayBefore(game.seconds)
  if (!hasBegun('week', monday, game)) return {}
  // Whoever has played this week already has been paid, or is new.
  const players = game.players.filter(({ userInfo }) => mondayBefore(userInfo.loginTime) !== monday)
  for (const row of rows('ranking')) if (row.bonusArg) payWeek(players, row, game)
  return {}
}

/** By letter. Then the next week begins. */
function payWeek(players: readonly Player[], row: Body, game: Game): void {
  const { id, note2, bonusArg } = row
  const places = placesOf([...players, ...game.residents], row, game)
  for (const player of players) {
    weekStartOf(player, game)[id] = scoreFor(id)(player, game)
    const place = places.get(player) ?? 0
    const bonus = bonusArg.reward[bandOf(bonusArg.list, place)]
    if (!bonus) continue
    const { itemList: _picture, ...bonusInfo } = bonus
    const content = `上一期的${note2}写好了，就贴在镇口的石桥边。<br>你排在第${place}名，路过的人都念到了你的名字。`
    sendMail(player, { title: `${note2}揭晓`, content, bonusInfo, isForever: 1 }, game)
  }
}

export const ranking: Answers = {
  getLastRanking(player, { rankName }, game) {
    const row: Body | undefined = rowOf('ranking', rankName)
    if (!row) return refuse('该排行榜不存在')
    const { info } = standings(player, row, game)
    return { code: 0, info: { ...info, ranking: finalPlaceOf(player, row.id, game) ?? info.ranking } }
  },

  getRanking(player, { rankName, page = 0 }, game) {
    const row: Body | undefined = rowOf('ranking', rankName)
    if (!row || page < 1) return refuse('该排行榜不存在')
    const { entries, info } = standings(player, row, game)
    const ranklist = entries.slice((page - 1) * row.pageNum, page * row.pageNum)
    return { code: 0, rankName, curPage: page, maxPage: Math.max(1, Math.ceil(entries.length / row.pageNum)), ranklist, info }
  },
}
