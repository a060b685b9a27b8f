/*
 * Counts a player's deeds towards achievements, turns the levels reached into experience and
 * achievement levels, and hands out the rewards of those levels. onEvent measures each event
 * against COUNTED and passes the gains to advance, which changes the record in place; updateUser
 * then stores it once. The same advance builds the past of a seasoned guest. The answers in
 * WispwoldArea take rewards, clear the news and choose what is shown.
 */
import { RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { DAY_SECONDS } from '#common/durations'
import { MAX_SHOWN_ACHIEVEMENTS } from '#models/vo/userRecords'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, updateUser } from '#server/belongings'
import type { GameEvent, GameEventType } from '#server/events'
import { stepsOf } from '#server/events'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { rowOf, rows } from '#server/tables'

const [LEVEL_REWARD, BIG_REWARD] = [1, 2]

/** By achievement: what it counts, as the type and condition of a task. */
const COUNTED: Record<number, [GameEventType, Body?]> = {
  1: ['finishCombat', { recureCnt: 1 }],
  2: ['finishCombat', { roleType: RoleType.GHOST, result: BattleResult.WON }],
  3: ['finishCombat', { roleType: RoleType.HUMAN, result: BattleResult.WON }],
  4: ['finishCombat', { openBoxCnt: 1 }],
  5: ['finishCombat', { roleType: RoleType.GHOST, knockDownCnt: 1 }],
  6: ['finishCombat'],
  7: ['sendGift'],
  8: ['levelUpEquip'],
  9: ['startTrainingCamp'],
}

const levelRow = (level: number) => rowOf('achievementLevelUpExp', level)

/** Changes the record: the count, the levels that it reaches and the experience that these bring. */
function advance(record: Body, id: number, gain: number, seconds: number): void {
  const { limit = [], exp = [] } = rowOf('achievementID', id) ?? {}
  const { num = 0, times = [] } = record.ach[id] ?? {}
  // The same times array goes back into the record, so the pushes below reach it.
  record.ach[id] = { num: num + gain, times }
  record.exp ??= 0
  // times holds one time stamp per level reached, so its length is the index of the next limit.
  // With limits [10, 50], a count of 8 and a gain of 45, 53 passes both: push returns 1, then 2,
  // and exp[0] and exp[1] are added.
  while (times.length < limit.length && num + gain >= limit[times.length]) record.exp += exp[times.push(seconds) - 1]
  // exp is what has been gathered since the last level. If levels 0 and 1 cost 10 and 20, 35
  // becomes 25 at level 1, then 5 at level 2. It ends when the rest is too small or the table has
  // no cost for the level.
  for (let needed = levelRow(record.level)?.levelUpExp; needed && record.exp >= needed; needed = levelRow(++record.level)?.levelUpExp) record.exp -= needed
}

/** The record of somebody who has these counts, by achievement, and shows the first of them. */
export function achievementsOf(counts: Record<number, number>, seconds: number): Body {
  const record: Body = { level: 0, exp: 0, bonusInfo: { bonus: 0, bonusLevel: 0 }, ach: {}, newly: {} }
  // The dates are spread over the past: achievement 7 was reached 14 days ago.
  for (const [id, count] of Object.entries(counts)) advance(record, Number(id), count, seconds - 2 * Number(id) * DAY_SECONDS)
  const reached = Object.keys(counts).filter((id) => record.ach[id].times.length > 0)
  // One place fewer than allowed is filled.
  return { ...record, show: reached.slice(0, MAX_SHOWN_ACHIEVEMENTS - 1).map(Number) }
}

export function userInfo(kind: GuestKind, seconds: number): Body {
  if (!isSeasoned(kind)) return {}
  const achievement = achievementsOf({ 1: 52, 2: 78, 3: 110, 4: 46, 5: 380, 6: 314, 7: 3 }, seconds)
  return { achievement: { ...achievement, bonusInfo: { bonus: 2, bonusLevel: 0 }, newly: { 1: 3, 4: 2 } }, battleTitles: { 1: 21, 5: 13 } }
}

export function onEvent(player: Player, event: GameEvent, game: Game): void {
  const { achievement } = player.userInfo
  const gains = Object.entries(COUNTED)
    .map(([id, deed]) => [Number(id), stepsOf(event, ...deed)])
    .filter(([, gain]) => gain > 0)
  for (const [id, gain] of gains) {
    advance(achievement, id, gain, game.seconds)
    // These sums grow until clrInfo empties them.
    achievement.newly[id] = (achievement.newly[id] ?? 0) + gain
    // The results of a battle show what it has added.
    if (event.achievementAddInfo) event.achievementAddInfo[id] = gain
  }
  if (gains.length > 0) updateUser(player, { achievement }, game)
}

function change(player: Player, fields: Body, game: Game): void {
  updateUser(player, { achievement: { ...player.userInfo.achievement, ...fields } }, game)
}

export const WispwoldArea: Answers = {
  /** Both kinds are taken in the order of their levels. */
  getBonus(player, { level, type }, game) {
    const { level: reached, bonusInfo } = player.userInfo.achievement
    if (type !== LEVEL_REWARD && type !== BIG_REWARD) return refuse('参数错误')
    const kind = type === LEVEL_REWARD ? 'bonus' : 'bonusLevel'
    // The first row above the last level taken that has this kind of reward; levels without one
    // are skipped. The request must name exactly this level, so none can be taken twice or passed
    // over.
    const next = rows('achievementLevelUpExp').find((row) => (row.level ?? 0) > bonusInfo[kind] && row[kind])
    if (!next || next.level !== level) return refuse('该奖励已经领取过了')
    if (level > reached) return refuse('成就等级不足')
    change(player, { bonusInfo: { ...bonusInfo, [kind]: level } }, game)
    grant(player, next[kind], game)
  },

  clrInfo: (player, _request, game) => change(player, { newly: {} }, game),

  setShow(player, { ids = [] }, game) {
    const { ach } = player.userInfo.achievement
    // An unknown id gives undefined > 0, which is false. An empty list passes and clears the
    // display.
    const areReached = ids.length <= MAX_SHOWN_ACHIEVEMENTS && ids.every((id) => ach[id]?.times?.length > 0)
    if (!areReached) return refuse('只能展示已达成的成就')
    change(player, { show: [...new Set(ids)] }, game)
  },
}
