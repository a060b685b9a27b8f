/** The season pass: which season and week it is, and how experience becomes levels. */

import { FIRST_MONDAY, PASS_SEASON_WEEKS, WEEK } from '#content/tables/calendar'
import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rows } from '#server/tables'

export const TOP_LEVEL = 100
const TASKS_OF_A_WEEK = 4

export function passOf(player: Player): Body {
  return player.userInfo.passCheck
}

export function seasonOf(player: Player): Body {
  return rows('pass_check_season').find(({ id }) => id === passOf(player).vs) ?? {}
}

export function levelRow(level: unknown): Body | undefined {
  return rows('pass_check_level').find((row) => row.level === level)
}

export function updatePass(player: Player, fields: Body, game: Game, told: Body = {}): void {
  Object.assign(passOf(player), fields)
  game.push(player, 'msgUpdatePassCheck', { ...fields, ...told })
}

/** Where that much more experience leads. At the top none is kept. */
export function risenBy(player: Player, addExp: number): Body {
  let { level, exp } = passOf(player)
  for (exp += addExp; level < TOP_LEVEL && exp >= levelRow(level)!.levelUpExp; level++) exp -= levelRow(level)!.levelUpExp
  return { level, exp: level < TOP_LEVEL ? exp : 0 }
}

export function addPassExp(player: Player, addExp: number, game: Game, more: Body = {}): void {
  updatePass(player, { ...risenBy(player, addExp), ...more }, game, { addExp })
}

/** The first task stays; the others move on by one each week. */
function tasksOfWeek(week: number): Body {
  const [always, ...others] = rows('pass_check_task')
  const chosen = Array.from({ length: TASKS_OF_A_WEEK - 1 }, (_, i) => others[(week - 1 + i) % others.length])
  return Object.fromEntries([always, ...chosen].map(({ id }) => [id, { num: 0 }]))
}

/** The pass as it stands at that time: a new week has new tasks, and a new season is a new pass. */
export function passAt(time: number, before?: Body): Body {
  const weeks = Math.max(0, Math.floor((time - FIRST_MONDAY) / WEEK))
  const [vs, week] = [Math.floor(weeks / PASS_SEASON_WEEKS) + 1, (weeks % PASS_SEASON_WEEKS) + 1]
  if (before?.vs === vs && before.week === week) return before
  const inherited = before?.vs === vs - 1 ? (levelRow(before?.level)?.inheritLevel ?? 0) : 0
  const pass = before?.vs === vs ? before : { vs, level: 1, exp: 0, adv: 0, lvReward: '', challengeTask: {}, exchangeLimit: {}, weekTask: {}, inherited }
  const weekTask = Object.fromEntries(Array.from({ length: week }, (_, i) => [i + 1, pass.weekTask[i + 1] ?? tasksOfWeek(i + 1)]))
  return { ...pass, week, weekTask, flag: 0, weekExp: 0, refreshCnt: 0, weekTaskFinishCnt: {} }
}
