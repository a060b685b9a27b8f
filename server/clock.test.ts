/*
 * Moves the clock of a running server by whole days and checks what becomes of things that depend
 * on time: goods, boxes, training, activities, and what is owned for a while. Each test starts its
 * own server by logging in, and that server reads the shared offset whenever it asks for the time.
 * The offset outlives a test, so each test sets it before the login.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { ActivityId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { buyBlockade } from '#server/activities/blockade'
import { give } from '#server/belongings'
import { midnightBefore } from '#server/days'
import { campOf, playTraining, recordOf } from '#server/gym/camp'
import type { LocalServer } from '#server/index'
import { startLocalServer } from '#server/index'
import { TestClient } from '#server/testing'

const ports = headlessPorts()
registerScene('empty', () => {})
app.boot(ports, 'empty')
for (const name of ['log', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})

let server: LocalServer
/** By how many days the computer's clock is ahead. */
let ahead = 0
/** A role that a seasoned guest lacks. */
const LENT = 115

async function logIn(): Promise<TestClient> {
  // Reads the offset at each call, so a later assignment also moves the clock of a server that
  // already runs.
  const now = () => ports.clock.wall() + ahead * DAY_SECONDS * 1000
  server = await startLocalServer({ port: 0, battles: 'stepped', guest: 'seasoned', now, log: () => {} })
  return TestClient.logIn(server, ports.clock, 'lin')
}

afterEach(() => server.close())

test('once a computer’s clock that was days ahead is right again, nothing waits for the day that it showed', async () => {
  ahead = 5
  const lin = await logIn()
  const { game } = server
  const { player } = lin
  await lin.area('shopBFHandler.refreshByTime')
  // With no other box, the only key afterwards is the place of the one given here.
  player.userInfo.boxList = {}
  give(player, { boxs: [{ id: 1 }], emoney: 1000 }, game)
  const [pos] = Object.keys(player.userInfo.boxList)
  expect(await lin.area('boxHandler.unlockBox', { pos: Number(pos) })).toMatchObject({ code: 0 })
  const { options } = recordOf(player, game)
  campOf(player).running = await playTraining(player, [101], game)
  const claim = (activityID: ActivityId, oper: string, request = {}) => lin.area('activityHandler.doActivity', { activityID, oper, ...request })
  // Two purchases, so that the end of the test can tell the first, whose gift is due on Saturday,
  // from the second, whose gift isn't.
  for (const _ of [1, 2]) game.emit(player, { type: 'recharge', count: 6, productID: PRODUCTS.weekend })
  expect(await claim(ActivityId.FirstCharge, 'getReward', { index: 1 })).toMatchObject({ code: 0 })
  expect(buyBlockade(player, {}, game)).toBeUndefined()

  // Everything above was stamped five days late. If those times were kept, the goods, the box and
  // the training would wait until the real clock had caught up with them.
  ahead = 0
  const goods = player.userInfo.shopBF.freshTime
  await lin.area('shopBFHandler.refreshByTime')
  expect(player.userInfo.shopBF.freshTime).toBeLessThan(goods)
  expect(await lin.area('boxHandler.openBox', { pos: Number(pos) })).toMatchObject({ code: 0 })
  expect(recordOf(player, game).options).not.toEqual(options)
  expect(await lin.area('trainingCampHandler.finishTraining')).toMatchObject({ code: 0 })

  // From Thursday to Saturday.
  ahead = 2
  expect(await claim(ActivityId.FirstCharge, 'getReward', { index: 2 })).toMatchObject({ code: 0 })
  expect(await claim(ActivityId.Blockade, 'getReward', { id: 1 })).toMatchObject({ code: 0 })
  expect(await claim(ActivityId.WeekendGifts, 'getweekReward', { idx: 1, index: 1 })).toMatchObject({ code: 0 })
  // The second purchase still follows the first.
  expect(await claim(ActivityId.WeekendGifts, 'getweekReward', { idx: 2, index: 1 })).toMatchObject({ errMsg: '尚未达成领取条件' })
})

test('a clock that was ahead takes nothing away for good of what is owned for a time', async () => {
  ahead = 0
  const lin = await logIn()
  const { player } = lin
  const { game } = server
  game.emit(player, { type: 'recharge', count: 30, productID: PRODUCTS.monthCard })
  give(player, { roleList: [{ id: LENT, day: 7 }] }, game)
  player.userInfo.douExpTime = game.seconds + 1800
  // A copy, because the player's record goes on changing while the clock moves.
  const owned = () => {
    const { frames, titles, monthCardRewardCnt, douExpTime, roleData } = player.userInfo
    return structuredClone({ frames: Object.keys(frames), titles, monthCardRewardCnt, douExpTime, canUse: roleData[LENT].canUse })
  }
  await lin.catchUp()
  const before = owned()
  expect(before).toMatchObject({ titles: { 4: { day: 4 } }, monthCardRewardCnt: 30, canUse: 1 })
  // The loop assigns the shared offset itself, so the server's clock moves before each catchUp.
  for (ahead of [25, 26]) await lin.catchUp()
  expect(owned()).toMatchObject({ titles: { 1: {} }, monthCardRewardCnt: 5, douExpTime: 0, canUse: 0 })
  ahead = 0
  await lin.catchUp()
  // The doubled experience was set to 0 on the wrong day, but endDoubledExperience keeps its end
  // in a record of its own and restores it, as that end still lies ahead.
  expect(owned()).toEqual(before)
  expect(lin.pushesOf('msgUpdateTitle').at(-1)).toMatchObject({ id: 4, updata: { day: 4 } })
  // A card that is used by the wrong clock lasts no longer than others.
  for (const [until, left] of [
    [26, 0],
    [25, 1800],
  ]) {
    ahead = 25
    player.userInfo.douExpTime = game.seconds + 1800
    // The card is used on day 25 and would end 1800 seconds later. If day 26 comes first, it has
    // run out and stays at 0. If the clock goes straight back, its begin lies in the future, so
    // begin and end move to the present and 1800 seconds are left. The precision of -1 allows for
    // less than 5 seconds of running time.
    for (ahead of [25, until, 0]) await lin.catchUp()
    expect(Math.max(0, player.userInfo.douExpTime - game.seconds)).toBeCloseTo(left, -1)
  }
})

test('a title stays until the midnight after its last day', async () => {
  ahead = 0
  const { player } = await logIn()
  give(player, { titleList: [{ id: 5, day: 1 }] }, server.game)
  const { 4: begunWith, 5: won } = player.userInfo.titles
  for (const { day, endTime } of [begunWith, won]) expect(endTime).toBe(midnightBefore(server.game.seconds) + day * DAY_SECONDS)
  // The day of the record must count today as well. At 15:00, a day of 1 would leave 9 hours until
  // midnight, and a day of 2 leaves 33, which covers the full day that was given.
  expect(won.endTime - server.game.seconds).toBeGreaterThanOrEqual(DAY_SECONDS)
})
