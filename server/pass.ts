/** The season pass: which season and week it is, and how experience becomes levels. */
import { DAY_MS, WEEK_MS } from '#common/durations'
import { mondayOf, seasonAt } from '#content/tables/calendar'
import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rowOf, rows } from '#server/tables'

export const TOP_LEVEL = 100
const TASKS_OF_A_WEEK = 4

export function passOf(player: Player): Body {
  return player.userInfo.passCheck
}

const seasonRow = ({ vs }: Body): Body => rowOf('pass_check_season', vs) ?? {}
export const seasonOf = (player: Player) => seasonRow(passOf(player))
/** The first season's price holds in all. */
export const levelPrice = (): number => seasonRow({ vs: 1 }).costValue

/** The tables that a pass's season names. */
export const passTables = {
  levels: (pass: Body) => rows((seasonRow(pass).passCheckLevelName ?? 'pass_check_level') as 'pass_check_level'),
  tasks: (pass: Body) => rows((seasonRow(pass).passCheckTaskName ?? 'pass_check_task') as 'pass_check_task'),
  challenges: (pass: Body) => rows((seasonRow(pass).passCheckChallengeTaskName ?? 'pass_check_challenge_task') as 'pass_check_challenge_task'),
  goods: (pass: Body) => rows((seasonRow(pass).passCheckExchangeName ?? 'pass_check_exchange') as 'pass_check_exchange'),
}

export function levelRow(pass: Body, level: unknown): Body | undefined {
  return passTables.levels(pass).find((row) => row.level === level)
}

export function updatePass(player: Player, fields: Body, game: Game, told: Body = {}): void {
  Object.assign(passOf(player), fields)
  game.push(player, 'msgUpdatePassCheck', { ...fields, ...told })
}

/** Level and experience after that gain. At the top level no experience is kept. */
export function withExp(player: Player, addExp: number): Body {
  const pass = passOf(player)
  let { level, exp } = pass
  for (exp += addExp; level < TOP_LEVEL && exp >= levelRow(pass, level)!.levelUpExp; level++) exp -= levelRow(pass, level)!.levelUpExp
  return { level, exp: level < TOP_LEVEL ? exp : 0 }
}

export function addPassExp(player: Player, addExp: number, game: Game, more: Body = {}): void {
  const { level } = passOf(player)
  updatePass(player, { ...withExp(player, addExp), ...more }, game, { addExp: level < TOP_LEVEL ? addExp : 0 })
}

/** The first task stays; the others move on by one each week. A season's last week may be too short for some. */
function tasksOfWeek(pass: Body, week: number, days: number): Body {
  const [always, ...others] = passTables.tasks(pass).filter(({ taskType, num = 0 }) => taskType !== 'loginDay' || num <= days)
  const chosen = Array.from({ length: TASKS_OF_A_WEEK - 1 }, (_, i) => others[(week - 1 + i) % others.length])
  return Object.fromEntries([always, ...chosen].map(({ id }) => [id, { num: 0 }]))
}

function newPass(vs: number, before?: Body): Body {
  const inherited = before?.vs === vs - 1 ? (levelRow(before, before.level)?.inheritLevel ?? 0) : 0
  return { vs, level: 1, exp: 0, adv: 0, lvReward: '', challengeTask: {}, exchangeLimit: {}, weekTask: {}, inherited }
}

/** One that a wrong clock has begun too early still inherits levels, until these count. */
function resumedPass(pass: Body, before?: Body): Body {
  const { vs, adv, inherited = 0 } = pass
  return { ...pass, inherited: adv ? 0 : Math.max(inherited, newPass(vs, before).inherited) }
}

/** The pass as it stands at that time: a new week has new tasks, and a new season is a new pass, unless there is one in `others`, by their seasons. */
export function passAt(time: number, before?: Body, others: Record<number, Body> = {}): Body {
  const { id: vs, start, end } = seasonAt(time)
  const firstMonday = mondayOf(start)
  const week = (mondayOf(Math.max(time, start)) - firstMonday) / WEEK_MS + 1
  const begun = before?.vs === vs ? before : others[vs] && resumedPass(others[vs], before)
  const pass = begun ?? newPass(vs, before)
  if (pass.week === week) return pass
  const daysOf = (one: number) => Math.ceil((end - firstMonday - (one - 1) * WEEK_MS) / DAY_MS)
  const weekTask = Object.fromEntries(Array.from({ length: week }, (_, i) => [i + 1, pass.weekTask[i + 1] ?? tasksOfWeek(pass, i + 1, daysOf(i + 1))]))
  return { ...pass, week, weekTask, flag: 0, weekExp: 0, refreshCnt: 0, weekTaskFinishCnt: {} }
}
