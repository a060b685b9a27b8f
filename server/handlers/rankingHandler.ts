import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { finalPlaceOf, followSeason } from '#server/rankedSeason'
import { sendMail } from '#server/social/mail'
import { bandOf, featsOf, scoreFor, standings } from '#server/standings'
import { rowOf, rows } from '#server/tables'

export const onEvent: EventHandler = (player, { type, eliminations = 0 }) => {
  if (type === 'finishCombat') featsOf(player).eliminations += eliminations
}

export function newDay(_player: Player, game: Game): Body {
  followSeason(game)
  return {}
}

/**
 * The week's lists pay by letter, for the place that the player has when the new week begins for him. As their scores are never cleared, only a
 * score that has grown since the last time counts.
 */
export function newWeek(player: Player, game: Game): Body {
  const seen = player.part<Record<string, number>>('weekScores', () => ({}))
  for (const row of rows('ranking')) {
    if (!row.bonusArg) continue
    const { id = '', bonusArg }: Body = row
    const { reward, list } = bonusArg
    const [before, score] = [seen[id] ?? 0, scoreFor(id)(player, game)]
    seen[id] = score
    if (score <= before) continue
    const place = standings(player, row, game).info.ranking
    const { itemList: _picture, ...bonusInfo } = reward[bandOf(list, place)] ?? {}
    const content = `上一期的${row.note2}写好了，就贴在镇口的石桥边。<br>你排在第${place}名，路过的人都念到了你的名字。`
    if (Object.keys(bonusInfo).length > 0) sendMail(player, { title: `${row.note2}揭晓`, content, bonusInfo }, game)
  }
  return {}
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
