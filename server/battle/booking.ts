/** Changes a player's account after a battle: stars, counts, the role's experience, goods, credit and the combat log. */

import { CreditScoreReason, GameModeID, Privilege, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import type { Body } from '#server/answers'
import type { MatchPlan } from '#server/battle/Match'
import { isTeamBattle } from '#server/battle/seating'
import type { Seat } from '#server/battle/state'
import { freeBoxSlot, give, updateUser } from '#server/belongings'
import type { GameEvent } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { isAtTopLevel, raiseRole, withExp } from '#server/roleLevels'
import { constant, rowOf, rows } from '#server/tables'

const WIN = { exp: 100, money: 100 }
const LOSS = { exp: 50, money: 50 }
const EXP_PER_SCORE = 0.1
const [WOODEN, COPPER, GOLDEN] = [1, 2, 3]
/** The modes that give stars, with their tables and what a battle adds to the score. */
const LADDERS: Record<number, { table: 'star_1' | 'star_2'; win: number; loss: number } | undefined> = {
  [GameModeID.match5v1]: { table: 'star_1', win: 100, loss: -40 },
  [GameModeID.free]: { table: 'star_2', win: 100, loss: 40 },
}
/** Humans below this big grade lose no ranked stars, as the result's screen tells them. */
const FIRST_UNPROTECTED = 3
const CREDIT_ROW = 100
/** On each tab of the log. */
const LOGGED_BATTLES = 20
const CREDIT_RECORDS = 20

/** Which rewards a player with a low credit score doesn't get. */
enum NotDropType {
  None,
  StarsAndBox,
  Box,
}

export interface Played {
  plan: MatchPlan
  seat: Seat
  result: BattleResult
  score: number
  /** false: the battle changes nothing, and the present values are sent. */
  counts: boolean
}

/** Returns the player's own fields of the settlement record. */
export function bookBattle(player: Player, played: Played, game: Game): Body {
  const { plan, seat, result, counts } = played
  game.beginDay(player)
  const role = () => player.userInfo.roleData[seat.roleId] ?? { level: 1, exp: 0, weekExp: 0 }
  const before = { oldRoleLevel: role().level, oldExp: role().exp, ...starsOf(player, plan.mode, 'old') }
  const dropList = { winExp: 0, douCntExp: 0, douTimeExp: 0, totalExp: 0, changeStarScore: 0, notDropType: NotDropType.None, addMoney: 0 }
  const achievementAddInfo = {}
  if (counts) {
    if (result === BattleResult.FLED && !isTeamBattle(plan.battleType)) punish(player, game)
    dropList.notDropType = notDropTypeOf(player)
    dropList.changeStarScore = bookMode(player, played, dropList.notDropType !== NotDropType.StarsAndBox, game)
    Object.assign(dropList, bookRole(player, played, game))
    if (result !== BattleResult.FLED) dropList.addMoney = giveGoods(player, played, dropList.notDropType === NotDropType.None, game)
    if (result !== BattleResult.FLED) creditFullMatch(player, game)
    if (result !== BattleResult.FLED) game.emit(player, { ...eventOf(played), achievementAddInfo })
  }
  const after = { newRoleLevel: role().level, nowWeekExp: role().weekExp, ...starsOf(player, plan.mode, 'new') }
  return { achievementAddInfo, settlementData: { ...before, ...after, dropList } }
}

/** The newest first. An entry's `label` is its tab of the log. */
export function combatLogOf(player: Player): Body[] {
  return player.part<Body[]>('combatLog', () => [])
}

export function logBattle(player: Player, entry: Body): void {
  const log = combatLogOf(player)
  log.unshift(entry)
  const oldest = log.filter(({ label }) => label === entry.label)[LOGGED_BATTLES]
  if (oldest) log.splice(log.indexOf(oldest), 1)
}

/** Features that advance an achievement write the gain into `achievementAddInfo`. */
function eventOf({ plan: { mode, battleType }, seat, result, score }: Played): GameEvent {
  const { camp, roleType, roleId: roleID, stages: openBoxCnt, rescues, downsDealt: knockDownCnt, eliminations } = seat
  const deeds = { openBoxCnt, recureCnt: rescues.length, rescued: rescues, knockDownCnt, eliminations }
  return { type: 'finishCombat', count: 1, mode, battleType, modeBattleType: `${mode}_${battleType}`, camp, roleType, roleID, result, score, ...deeds }
}

function starsOf({ userInfo }: Player, mode: number, age: 'old' | 'new'): Body {
  const { humanStar = 0, humanStarScore = 0, ghostStar = 0, ghostStarScore = 0 } = userInfo.modeData[mode] ?? {}
  return { [`${age}HumanStar`]: humanStar, [`${age}HumanStarScore`]: humanStarScore, [`${age}GhostStar`]: ghostStar, [`${age}GhostStarScore`]: ghostStarScore }
}

function punish(player: Player, game: Game): void {
  const { credit } = player.userInfo
  const { costLmt = [], cost = [] } = rowOf('credit', CREDIT_ROW) ?? {}
  const escapeCnt = credit.escapeCnt + 1
  const points = cost.at(costLmt.findIndex((limit: number) => escapeCnt <= limit)) ?? 0
  updateUser(player, { credit: { ...credit, escapeCnt } }, game)
  changeCredit(player, -points, CreditScoreReason.escape, game)
}

/** For a match that was played to its end. It also makes up for an early leave, or these would cost more and more for ever. */
function creditFullMatch(player: Player, game: Game): void {
  const { credit } = player.userInfo
  if (credit.escapeCnt > 0) updateUser(player, { credit: { ...credit, escapeCnt: credit.escapeCnt - 1 } }, game)
  changeCredit(player, 1, CreditScoreReason.finishGame, game)
}

/** Between 0 and the full score; the newest record first. */
function changeCredit(player: Player, points: number, type: CreditScoreReason, game: Game): void {
  const { creditScore, creditRecord = [] } = player.userInfo
  const value = Math.max(0, Math.min(CREDIT_ROW, creditScore + points))
  if (value === creditScore) return
  const record = { time: game.seconds, change: value - creditScore, value, type }
  updateUser(player, { creditScore: value, creditRecord: [record, ...creditRecord].slice(0, CREDIT_RECORDS) }, game)
}

function notDropTypeOf({ userInfo: { creditScore } }: Player): NotDropType {
  const { scoreLimitMatch = 0, scoreLimitDrop = 0 } = rowOf('credit', CREDIT_ROW) ?? {}
  if (creditScore < scoreLimitMatch) return NotDropType.StarsAndBox
  return creditScore < scoreLimitDrop ? NotDropType.Box : NotDropType.None
}

/** Returns the change of the star score. */
function bookMode(player: Player, { plan, seat, result }: Played, earnsStars: boolean, game: Game): number {
  const data: Record<string, number> = { ...player.userInfo.modeData[plan.mode] }
  const [side, Side] = seat.roleType === RoleType.HUMAN ? ['human', 'Human'] : ['ghost', 'Ghost']
  const hasWon = result === BattleResult.WON
  const count = (...fields: string[]) => {
    for (const field of fields) data[field] = (data[field] ?? 0) + 1
  }
  // Also counts normal games, because a player without them would stay a novice for ever.
  count('totalGameCnt', `${side}GameCnt`, `${side}NomalCnt`)
  if (result !== BattleResult.FLED) count('completeGameCnt', `complete${Side}Cnt`)
  if (hasWon) count('winCnt', `${side}WinCnt`, 'winningStreakCnt', `${side}WinningStreak`)
  else data.winningStreakCnt = data[`${side}WinningStreak`] = 0
  const ladder = earnsStars ? LADDERS[plan.mode] : undefined
  const table = ladder?.table ?? 'star_2'
  const [fromStars, fromScore] = [data[`${side}Star`] ?? 0, data[`${side}StarScore`] ?? 0]
  const isProtected = side === 'human' && (bandOf(table, fromStars)?.bigID ?? 0) < FIRST_UNPROTECTED
  // Fleeing must not cost less than losing.
  const loss = ladder ? Math.min(ladder.loss, result === BattleResult.FLED ? 0 : ladder.loss) : 0
  const change = hasWon ? (ladder?.win ?? 0) : isProtected ? Math.max(0, loss) : loss
  const { stars, score, moved } = addScore(table, fromStars, fromScore, change)
  Object.assign(data, { [`${side}Star`]: stars, [`${side}StarScore`]: score, [`his${Side}HightStar`]: Math.max(stars, data[`his${Side}HightStar`] ?? 0) })
  // The client replaces the whole map.
  updateUser(player, { modeData: { ...player.userInfo.modeData, [plan.mode]: data } }, game)
  return moved
}

const bandOf = (table: 'star_1' | 'star_2', star: number) => rows(table).find(({ rang }) => star >= rang[0] && star <= rang[1])

/** Stars and score stay on the ladder, from nothing to its full last star; `moved` is the part of the change that was applied. */
function addScore(table: 'star_1' | 'star_2', fromStars: number, fromScore: number, change: number): { stars: number; score: number; moved: number } {
  const sizeOf = (star: number) => bandOf(table, star)?.starScore || Number.POSITIVE_INFINITY
  let [stars, score] = [fromStars, fromScore + change]
  while (score >= sizeOf(stars) && bandOf(table, stars + 1)) score -= sizeOf(stars++)
  while (score < 0 && stars > 0) score += sizeOf(--stars)
  const kept = Math.max(0, Math.min(score, sizeOf(stars)))
  return { stars, score: kept, moved: change + kept - score }
}

/** VIP players have more. */
function weekExpLimitOf({ userInfo: { noble } }: Player): number {
  const { openLevel = 0, data = [] } = rowOf('noblePrivilege', Privilege.EXP) ?? {}
  return Math.round(constant('roleWeekExpLimit') * (1 + (noble.level >= openLevel ? data[noble.level - 1] : 0) / 100))
}

/** Returns the experience gained. What the cards add doesn't count against the week's limit, and a role at its top level uses up no card. */
function bookRole(player: Player, { seat, result, score }: Played, game: Game): Body {
  const role = player.userInfo.roleData[seat.roleId]
  if (!role) return {}
  const hasWon = result === BattleResult.WON
  const earned = result === BattleResult.FLED ? 0 : (hasWon ? WIN : LOSS).exp + Math.floor(score * EXP_PER_SCORE)
  const gain = Math.max(0, Math.min(earned, weekExpLimitOf(player) - role.weekExp))
  const { douExpCnt = 0, douExpTime = 0 } = player.userInfo
  const douCntExp = hasWon && douExpCnt > 0 && !isAtTopLevel(role) ? gain : 0
  const douTimeExp = douExpTime > game.seconds ? gain : 0
  const totalExp = gain + douCntExp + douTimeExp
  if (douCntExp > 0) updateUser(player, { douExpCnt: douExpCnt - 1 }, game)
  const games = { gameCnt: role.gameCnt + 1, winCnt: role.winCnt + Number(hasWon) }
  raiseRole(player, role.id, { ...withExp(role, totalExp), weekExp: role.weekExp + gain, ...games }, game)
  return { winExp: gain, douCntExp, douTimeExp, totalExp }
}

/** Every fifth win in a mode brings a better box. */
function boxFor(wins: number): number {
  if (wins % 5 > 0) return WOODEN
  return wins % 20 > 0 ? COPPER : GOLDEN
}

/** Returns the money. There is no popup, because the settlement's screens show the goods. */
function giveGoods(player: Player, { plan, result }: Played, earnsBox: boolean, game: Game): number {
  const hasWon = result === BattleResult.WON
  const { money } = hasWon ? WIN : LOSS
  give(player, { money }, game)
  if (hasWon && earnsBox) {
    const id = boxFor(player.userInfo.modeData[plan.mode].winCnt)
    if (freeBoxSlot(player)) give(player, { boxs: [{ id }] }, game)
    else updateUser(player, { storeBoxID: Math.max(id, player.userInfo.storeBoxID ?? 0) }, game)
  }
  return money
}
