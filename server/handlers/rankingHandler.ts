/*
 * Pays the prizes of the weekly and monthly lists when a new period begins, and shows players the
 * current standings. A score counts from a start that is kept per player and list. When a period
 * begins, the places are worked out and paid by mail first, then the current scores become the new
 * starts, and the period's number marks the player as done.
 */
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { mondayBefore, monthOf } from '#server/days'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { hasBegun } from '#server/periods'
import { finalPlaceOf, followSeason } from '#server/rankedSeason'
import { sendMail } from '#server/social/mail'
import { bandOf, featsOf, placesOf, scoreFor, standings, startsOf } from '#server/standings'
import { rowOf, rows } from '#server/tables'

export const onEvent: EventHandler = (player, { type, eliminations = 0 }, game) => {
  // Before the first battle counts.
  startsOf(player, game)
  if (type === 'finishCombat') featsOf(player).eliminations += eliminations
}

/**
 * The player isn't used, since `beginLists` goes through all players of the game itself.
 */
export function newDay(_player: Player, game: Game): Body {
  followSeason(game)
  beginLists('month', monthOf, game)
  return {}
}

export function newWeek(_player: Player, game: Game): Body {
  beginLists('week', mondayBefore, game)
  return {}
}

/** The lists of a week or month pay their prizes and begin anew. `idOf` gives each week or month a number of its own. */
function beginLists(rankingType: 'week' | 'month', idOf: (seconds: number) => number, game: Game): void {
  const id = idOf(game.seconds)
  if (!hasBegun(rankingType, id, game)) return
  // Whoever has played in it already has been paid, or is new. After a restart of the server, the lists of those who were away have begun already, too.
  const players = game.players.filter((player) => idOf(player.userInfo.loginTime) !== id && startsOf(player, game)[rankingType] !== id)
  const lists = rows('ranking').filter((row) => row.rankingType === rankingType)
  // All lists are paid before the loop below writes a new start, so no place is worked out while
  // some players have begun anew and others haven't.
  for (const row of lists) if (row.bonusArg) pay(players, row, game)
  for (const player of players) {
    const starts = startsOf(player, game)
    for (const row of lists) starts[row.id] = scoreFor(row.id)(player, game)
    // With this number the filter above leaves the player out for the rest of the period.
    starts[rankingType] = id
  }
}

/** By letter. */
function pay(players: readonly Player[], row: Body, game: Game): void {
  const { note2, bonusArg } = row
  // Residents take up places among the players, but the loop below pays players alone.
  const places = placesOf([...players, ...game.residents], row, game)
  for (const player of players) {
    // Without a place a player counts as 0. No mail goes out if the band has no reward.
    const place = places.get(player) ?? 0
    const bonus = bonusArg.reward[bandOf(bonusArg.list, place)]
    if (!bonus) continue
    // The mail's bonus leaves out `itemList`.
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
    // A final place from the season goes before the current one, which stays when there is none.
    return { code: 0, info: { ...info, ranking: finalPlaceOf(player, row.id, game) ?? info.ranking } }
  },

  getRanking(player, { rankName, page = 0 }, game) {
    const row: Body | undefined = rowOf('ranking', rankName)
    // Pages count from 1, so a request without a page is refused too.
    if (!row || page < 1) return refuse('该排行榜不存在')
    const { entries, info } = standings(player, row, game)
    // With a `pageNum` of 20, page 2 takes entries 20 to 39. A page past the end is empty, not
    // refused.
    const ranklist = entries.slice((page - 1) * row.pageNum, page * row.pageNum)
    return { code: 0, rankName, curPage: page, maxPage: Math.max(1, Math.ceil(entries.length / row.pageNum)), ranklist, info }
  },
}
