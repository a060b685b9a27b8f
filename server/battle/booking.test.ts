/*
 * Checks what a finished battle does to a player's account, how a waiting box finds a slot, how
 * the combat log is cut, and how a match keeps time. The booking cases build a fresh player and a
 * one-seat match that is never stepped, hand a chosen result to `bookBattle`, then compare both
 * the returned settlement and the changed `userInfo`. The game is shared by the tests except the
 * last, which needs a timed one, so state must live in the player. Expected numbers rest on the
 * real tables, so changing those can break cases here.
 */
import { expect, test, vi } from 'vitest'
import { GameModeID, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import { bookBattle, combatLogOf, logBattle } from '#server/battle/booking'
import { Match } from '#server/battle/Match'
import { planOf } from '#server/battle/seating'
import { Game } from '#server/Game'
import { openSlot } from '#server/items/boxes'
import { newUserInfo } from '#server/newPlayer'
import { Player } from '#server/Player'
import { rowOf } from '#server/tables'
import { Wire } from '#server/Wire'

/**
 * In milliseconds. `now` reads the variable on each call, so the last test can move the clock of
 * its own game although it only spreads `options`.
 */
let time = 1e12
const options = { heartbeat: 0, file: '', guest: 'plain', battles: 'stepped', maxMatches: 1, seed: 1, now: () => time, log() {} } as const
const game = new Game(new Wire({}), options)
// The reactions of tasks to a battle are tested elsewhere.
vi.spyOn(game, 'emit').mockReturnValue()
const ranked = (humanStar: number, humanStarScore: number) => ({ modeData: { [GameModeID.match5v1]: { humanStar, humanStarScore } } })
const box = { id: 1 }

// Expected objects are partial: fields left out aren't checked. In the first case 10 - 40 gives
// -30, so a star goes and its 100 points bring the score to 70. In the case of the week's limit
// only 5000 - 4970 = 30 experience is left, and 90 + 30 passes the 100 of level 1, leaving 20.
test.each<[string, BattleResult, before: Body, told: Body, after: Body]>([
  ['a loss takes a star', BattleResult.LOST, ranked(33, 10), { newHumanStar: 32, newHumanStarScore: 70, dropList: { changeStarScore: -40 } }, ranked(32, 70)],
  ['but none from a human of the first two grades', BattleResult.LOST, ranked(29, 10), { dropList: { changeStarScore: 0 } }, ranked(29, 10)],
  ['a box without a slot waits', BattleResult.WON, { boxList: { 1: box, 2: box, 3: box, 4: box } }, { newHumanStar: 1 }, { storeBoxID: 1 }],
  ['and no lesser one takes its place', BattleResult.WON, { boxList: { 1: box, 2: box, 3: box, 4: box }, storeBoxID: 2 }, {}, { storeBoxID: 2 }],
  [
    'every twentieth win brings a golden box',
    BattleResult.WON,
    { modeData: { [GameModeID.match5v1]: { winCnt: 19 } }, boxList: {} },
    {},
    { boxList: { 1: { id: 3 } } },
  ],
  ['low credit costs the box', BattleResult.WON, { creditScore: 69, boxList: {} }, { newHumanStar: 1, dropList: { notDropType: 2 } }, {}],
  [
    'and still lower credit the star too',
    BattleResult.WON,
    { creditScore: 59, boxList: {} },
    { newHumanStar: 0, dropList: { notDropType: 1 } },
    { money: 10_100 },
  ],
  [
    'both cards add to a win',
    BattleResult.WON,
    { douExpCnt: 2, douExpTime: 2e9 },
    { dropList: { douCntExp: 100, douTimeExp: 100, totalExp: 300 } },
    { douExpCnt: 1 },
  ],
  ['a loss uses no card up', BattleResult.LOST, { douExpCnt: 2, douExpTime: 1 }, { dropList: { totalExp: 50 } }, { douExpCnt: 2 }],
  [
    'a role at its top level uses no card up',
    BattleResult.WON,
    { douExpCnt: 2, roleData: { 101: { id: 101, level: rowOf('role', 101)?.maxLevel, exp: 0, weekExp: 0, gameCnt: 0, winCnt: 0 } } },
    { dropList: { douCntExp: 0 } },
    { douExpCnt: 2 },
  ],
  ['a match that is played to its end makes up for an early leave', BattleResult.LOST, { credit: { escapeCnt: 9 } }, {}, { credit: { escapeCnt: 8 } }],
  ['fleeing often costs most', BattleResult.FLED, { credit: { escapeCnt: 9 } }, { dropList: { totalExp: 0, addMoney: 0 } }, { creditScore: 90 }],
  [
    "the week's limit cuts experience",
    BattleResult.WON,
    { roleData: { 101: { id: 101, level: 1, exp: 90, weekExp: 4970, gameCnt: 0, winCnt: 0 } } },
    { oldExp: 90, newRoleLevel: 2, nowWeekExp: 5000, dropList: { totalExp: 30 } },
    { roleData: { 101: { exp: 20, winCnt: 1 } }, maxRoleLevel: 2 },
  ],
  [
    'but VIP players have a higher one',
    BattleResult.WON,
    { noble: { level: 2 }, roleData: { 101: { id: 101, level: 1, exp: 0, weekExp: 5470, gameCnt: 0, winCnt: 0 } } },
    { nowWeekExp: 5500, dropList: { totalExp: 30 } },
    {},
  ],
  [
    'a level that opens a slot for equipment leaves a sign',
    BattleResult.WON,
    { roleData: { 101: { id: 101, level: 4, exp: 5000, weekExp: 0, gameCnt: 0, winCnt: 0 } } },
    {},
    { roleData: { 101: { newSlot: 1 } } },
  ],
])('in the ranked mode %s', (_name, result, before, told, after) => {
  // The spread is shallow: a case that gives `modeData`, `roleData` or `credit` replaces the whole
  // field. A role must therefore bring its own `gameCnt` and `winCnt`, because `bookRole` adds to
  // them without a default.
  const player = new Player({ userInfo: { ...newUserInfo('1', 'one', '', 0), ...before }, parts: {} })
  const entrant = { userID: '1', card: {}, camp: RoleType.HUMAN, roleId: 101, isBot: false }
  const { plan, seats } = new Match(planOf({ mode: GameModeID.match5v1, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, [entrant], 1, 1))
  // With a score of 0 the experience is the bare 100 for a win or 50 for a loss. `counts` must be
  // true, or nothing would be booked.
  expect(bookBattle(player, { plan, seat: seats[0], result, score: 0, counts: true }, game).settlementData).toMatchObject(told)
  expect(player.userInfo).toMatchObject(after)
})

test('the free ladder ends with its full last star', () => {
  const player = new Player({
    userInfo: { ...newUserInfo('1', 'one', '', 0), modeData: { [GameModeID.free]: { humanStar: 189, humanStarScore: 70 } } },
    parts: {},
  })
  const entrant = { userID: '1', card: {}, camp: RoleType.HUMAN, roleId: 101, isBot: false }
  const { plan, seats } = new Match(planOf({ mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, [entrant], 1, 1))
  // The second win starts from what the first one left. 70 + 100 is cut to 100, so only 30 is
  // reported as moved; from 100 nothing more fits, hence 0.
  const changes = [1, 2].map(
    () => bookBattle(player, { plan, seat: seats[0], result: BattleResult.WON, score: 0, counts: true }, game).settlementData.dropList.changeStarScore,
  )
  expect([changes, player.userInfo.modeData[GameModeID.free]]).toMatchObject([[30, 0], { humanStar: 189, humanStarScore: 100 }])
})

test('a box that waits moves into the slot that becomes free', () => {
  const player = new Player({ userInfo: { ...newUserInfo('1', 'one', '', 0), boxList: { 1: box, 2: box, 3: box, 4: box }, storeBoxID: 3 }, parts: {} })
  // Slot 2 is emptied and refilled in the same call; `storeBoxID` 0 then means that no box waits.
  openSlot(player, 2, game)
  expect(player.userInfo).toMatchObject({ boxList: { 1: box, 2: { id: 3, pos: 2 }, 3: box, 4: box }, storeBoxID: 0 })
})

test('each tab of the log keeps its latest 20 matches', () => {
  const player = new Player({ userInfo: newUserInfo('1', 'one', '', 0), parts: {} })
  // The index serves as the id: 0 is the lone entry of tab 2, and 1 to 21 belong to tab 1, one
  // more than it keeps.
  for (const [id, label] of [2, ...Array.from({ length: 21 }, () => 1)].entries()) logBattle(player, { id, label })
  // Id 1 is dropped, while the older id 0 stays, since the limit applies per tab.
  expect(combatLogOf(player).map(({ id }) => id)).toEqual([...Array.from({ length: 20 }, (_, i) => 21 - i), 0])
})

test('a match catches up after a busy moment, but not after the computer was asleep or its clock was set', () => {
  // Must come before the game is made, so that the match's timer is a fake one.
  vi.useFakeTimers()
  const kind = { mode: GameModeID.match5v1, battleType: TypeDefine.BATTLE_TYPE_NORMAL }
  const game = new Game(new Wire({}), { ...options, battles: 'timed' })
  const host = game.matchmaker.open(kind, [])
  // The spy still runs the real `advance`; it only records the number of frames asked for.
  const advance = vi.spyOn(host, 'advance')
  const framesAfter = (ms: number) => {
    // The game's clock and the fake timers are separate: this sets how much time seems to have
    // passed, and the next line merely lets the timer fire.
    time += ms
    vi.advanceTimersByTime(8)
    return advance.mock.lastCall?.[0]
  }
  const hour = 3_600_000
  // The order matters, as each step continues from the clock the last one left. The 34 after each
  // jump shows that the match goes on at its normal pace and doesn't make up the lost hour later.
  expect([340, hour, 34, -hour, 34].map(framesAfter)).toEqual([10, 0, 1, 0, 1])
  game.background.close()
  vi.useRealTimers()
})
