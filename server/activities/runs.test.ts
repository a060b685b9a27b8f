/*
 * Runs a local server on a clock that the tests set, and checks what one account gets as
 * activities open, end and return. The tests start their server first, then move the dates of the
 * activity rows, then sign in on chosen days. The shared `time` is read by the server through
 * `now`, so assigning it moves the server's clock. The rows belong to the whole module, so their
 * dates are put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { ActivityId, GameModeID, ItemId, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { PRODUCTS } from '#content/tables/rows/shopRMB'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { buyBlockade } from '#server/activities/blockade'
import { give } from '#server/belongings'
import type { GameEvent } from '#server/events'
import { WispwoldArea as shop } from '#server/handlers/shopHandler'
import type { LocalServer } from '#server/index'
import { startLocalServer } from '#server/index'
import { PlayerActivity, recordsOf } from '#server/PlayerActivity'
import { finalPlaceOf } from '#server/rankedSeason'
import { mailsOf } from '#server/social/mail'
import { rows } from '#server/tables'
import { TestClient } from '#server/testing'

const ports = headlessPorts()
// Booting names this scene, so it has to be registered first.
registerScene('empty', () => {})
app.boot(ports, 'empty')
for (const name of ['log', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})

/**
 * Taken at load, before a test changes anything. The row itself is kept beside its dates, because
 * `setDates` overwrites the rows in place.
 */
const dates = rows('activity').map((row) => [row, row.startTime, row.endTime] as const)
/**
 * Both `logInOn` and `reachAll` read it, so a test assigns it before calling them.
 */
let server: LocalServer
let time = 0

afterEach(async () => {
  // The dates are restored before the server closes, so a failing close can't leave them changed
  // for the next test.
  for (const [row, startTime, endTime] of dates) Object.assign(row, { startTime, endTime })
  await server.close()
})

/**
 * All rows run from 18 January to the last second of 25 January: the 20th is inside, and the 26th
 * is the first day after.
 */
function setDates(year: number): void {
  for (const row of rows('activity')) Object.assign(row, { startTime: `${year}~1~18~0~0~0`, endTime: `${year}~1~25~23~59~59` })
}

async function logInOn(date: string) {
  // Noon at a fixed offset gives the same moment whatever the time zone of the computer:
  // 2026-01-20 becomes 04:00 UTC.
  time = Date.parse(`${date}T12:00:00+08:00`)
  // It is the same account each time, so a later login finds the records and letters of the
  // earlier ones.
  const client = await TestClient.logIn(server, ports.clock, 'lin')
  client.stopListening()
  return client
}

/** What is enough for a reward of each activity. */
function reachAll({ player }: TestClient): void {
  const { game } = server
  const emit = (event: Omit<GameEvent, 'count'>, count = 1) => game.emit(player, { count, ...event } as GameEvent)
  for (const roleType of [RoleType.HUMAN, RoleType.GHOST])
    for (let i = 0; i < 5; i++) emit({ type: 'finishCombat', mode: GameModeID.free, result: BattleResult.WON, roleType, roleID: 112 })
  emit({ type: 'recharge', productID: PRODUCTS.weekend }, 6)
  // Going from 1 to 2 reaches just the upgrade tasks whose level is 2.
  emit({ type: 'levelUpEquip', oldLevel: 1, newLevel: 2 })
  for (let userID = 1; userID <= 5; userID++) emit({ type: 'privateChat', content: '新年快乐', userID })
  // No event tells of these stars. The season skin and the star gifts read them when they refresh.
  player.userInfo.modeData[GameModeID.free] = { humanStar: 45, ghostStar: 45, completeGameCnt: 3 }
  player.userInfo.maxRoleLevel = 10
}

test('an activity counts from its first day, sends what is left after its last one, once, and begins anew when it returns', async () => {
  server = await startLocalServer({ port: 0, isBare: false, guest: 'seasoned', now: () => time, log: () => {} })
  const { game } = server
  setDates(2026)
  const early = await logInOn('2026-01-09')
  const { player } = early
  reachAll(early)
  // Everything was reached nine days too early, and none of it was noted.
  expect(recordsOf(player)).toEqual({})
  expect(buyBlockade(player, {}, game)).toMatchObject({ errMsg: '活动未开启' })

  // Seven days from the 20th would last until the 27th, so the end of the activity cuts them
  // short.
  const present = await logInOn('2026-01-20')
  // Its seven days end with the activity.
  expect(recordsOf(player)[ActivityId.Upgrades].endTime).toBe(Date.parse('2026-01-26T00:00:00+08:00') / 1000)
  give(player, { emoney: 1000, roleList: [103, 105, 111, 112].map((id) => ({ id })) }, game)
  buyBlockade(player, {}, game)
  // Written straight into the record as reached and not yet taken. The login of the 20th has to
  // come first, as it creates that record.
  recordsOf(player)[ActivityId.TestPhases][1] = { reach: 1, reward: 0, flag: 0 }
  reachAll(present)
  const seen = mailsOf(player).length
  // Taking the letters out of the mailbox means that the next call returns only newer ones.
  // Letters with the same title would merge into one entry.
  const letters = () =>
    Object.fromEntries(
      mailsOf(player)
        .splice(seen)
        .map(({ title, bonusInfo }) => [title.replace('的奖励', ''), bonusInfo]),
    )

  await logInOn('2026-01-26')
  // This checks the listed letters and lets further ones pass.
  expect(letters()).toMatchObject({
    首充好礼: { money: 3000, smoney: 200 },
    夜幕有礼: { money: 800, smoney: 60 },
    成长之路: { money: 1300 },
    新手任务: { money: 1200, smoney: 90 },
    内测回馈: { money: 1000, smoney: 30 },
    双面夜行: { money: 3000 },
    青铜贺礼: { money: 3000, emoney: 30 },
    赛季皮肤: { skinList: [{ id: 10302 }] },
    新秀之礼: { skinList: [{ id: 10502 }] },
    升级挑战: { money: 1000 },
    // With all its weekend days.
    周末礼包: { money: 15_000 },
    我要变强: { money: 1500 },
    充值返利: { itemList: [{ id: ItemId.RMB_TICKET, amount: 12 }] },
    等级好礼: { money: 1000 },
    银钩的谢礼: { emoney: 300 },
    石兰成长: { money: 2000 },
    云起贺礼: { money: 2000, smoney: 100 },
    天罗封锁: { emoney: 60 },
    新春祝福: { money: 1888 },
  })
  // The dolls have a later end of their own.
  expect(new PlayerActivity(ActivityId.NestingDolls, player, game).refusal).toBeUndefined()
  // A change after the end, which must neither pay nor reach the record: that still says 45 below.
  player.userInfo.modeData[GameModeID.free].humanStar = 50
  await logInOn('2026-01-27')
  expect(letters()).toEqual({})
  expect(recordsOf(player)[ActivityId.SeasonSkin].humanStar).toBe(45)

  setDates(2027)
  await logInOn('2027-01-18')
  // Just these two letters, in this order: nothing from last year's activities is sent again.
  expect(Object.keys(letters())).toEqual(['通行证换季', '贵族每周福利'])
  // Here the seven days fit: from the 18th they end on the 25th at midnight, before the activity
  // does.
  expect(recordsOf(player)).toMatchObject({
    [ActivityId.FirstCharge]: { value: 0, flag: 0 },
    [ActivityId.Quests]: { cnts: [1, 0, 0, 0] },
    [ActivityId.WeekendGifts]: { time: [] },
    [ActivityId.Upgrades]: { tasks: {}, endTime: Date.parse('2027-01-25T00:00:00+08:00') / 1000 },
    [ActivityId.Blockade]: { time: 0 },
  })
})

test('what an activity sells can only be ordered while it is open; whoever pays for it later still gets all of it', async () => {
  server = await startLocalServer({ port: 0, isBare: false, now: () => time, log: () => {} })
  setDates(2026)
  const order = { productID: PRODUCTS.weekend }
  // The last day, at noon.
  const { player } = await logInOn('2026-01-25')
  expect(shop.RMBbuy(player, order, server.game)).toMatchObject({ code: 0 })
  give(player, { emoney: 60 }, server.game)
  buyBlockade(player, {}, server.game)
  // The page was closed before the payment had been told.
  await logInOn('2026-01-26')
  // Returns a list, so that a reward sent twice would show up as two entries.
  const letterOf = (name: string) => mailsOf(player).flatMap(({ title, bonusInfo }) => (title === `${name}的奖励` ? [bonusInfo] : []))
  // The first weekend day of this period would be 31 January. Once the activity has ended, its
  // gifts no longer wait for their days.
  expect(letterOf('周末礼包')).toEqual([{ money: 15_000 }])
  // With the task that would have opened on the next day.
  expect(letterOf('天罗封锁')).toEqual([{ emoney: 60, smoney: 60 }])
  expect(shop.RMBbuy(player, order, server.game)).toMatchObject({ errMsg: '活动已结束' })
})

test('the lists of the star contest show the last season, also when the contest no longer pays', async () => {
  server = await startLocalServer({ port: 0, isBare: false, guest: 'seasoned', now: () => time, log: () => {} })
  setDates(2026)
  const { player } = await logInOn('2026-01-20')
  await logInOn('2026-01-26')
  await logInOn('2026-04-21')
  // The contest closed on 25 January, yet the place of the season that ended since is kept. '16'
  // is the list for the human side.
  expect(finalPlaceOf(player, '16', server.game)).toBeGreaterThan(0)
  player.userInfo.modeData[GameModeID.match5v1].humanStar = 0
  await logInOn('2026-07-21')
  // Without stars he has no place, and the 0 replaces the one from April.
  expect(finalPlaceOf(player, '16', server.game)).toBe(0)
})
