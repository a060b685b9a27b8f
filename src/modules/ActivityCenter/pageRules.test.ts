/** What the pages work out by themselves, and the sample's calendar. */
import { expect, it, vi } from 'vitest'
import { DateUtil } from '#common/DateUtil'
import { ActivityModuleType } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import { MVCMgr } from '#framework/MVCMgr'
import { setWorld, stamp } from '#models/activity/testing'
import { startModels } from '#models/testing'
import { choiceOf, giftOf } from '#modules/Activity8/launch'
import { weekendCards } from '#modules/Activity19/weekendCards'
import { taskStates } from '#modules/Activity29/taskStates'
import { levelSteps } from '#modules/Activity30/LevelBar'
import { getBonusValue, nextBetterRank } from '#modules/Activity33/contest'
import { Ring } from '#modules/Activity44/Ring'

startModels()

it('the gifts of the launch are taken day by day, missed ones first', () => {
  const cases = [
    [0b11, 3, { state: 0, index: 2 }],
    [0b111, 3, { state: 1, index: 3 }],
    [0b1, 3, { state: 0, index: 1 }],
    [0b1111111, 9, { state: 2, index: 6 }],
  ] as const
  expect(cases.map(([reward, day]) => giftOf(reward, day, 7))).toEqual(cases.map(([, , gift]) => gift))
})

it.each([
  [{}, { hasGet: 0, selPhase: 0, skins: [5, 5] }],
  [{ 1: { reach: 1 } }, { hasGet: 1, selPhase: 2, skins: [3, 2], entry: {} }],
  [
    { 2: { reach: 1 }, 3: { reach: 1 } },
    { hasGet: 2, selPhase: 1, skins: [3, 3] },
  ],
  [
    { 1: { reach: 1 }, 2: { reach: 1 } },
    { noNeed: 1, skins: [3, 3], entry: { reach: 1 } },
  ],
  [{ 3: { reach: 1, selectID: 2 } }, { selPhase: 2, skins: [4, 1] }],
])('the choice of a skin with %j', (record, choice) => {
  expect(choiceOf(record)).toMatchObject(choice)
})

it('weekend gifts fall on the weekend days of the servers', () => {
  const cards = (record: object, today: string) =>
    weekendCards(record, 3, DateUtil.stampToDate(stamp(today))).map(({ day, state }) => `${day.getMonth() + 1}-${day.getDate()} ${state}`)
  expect(cards({}, '2026-01-17 10:00')).toEqual(['1-18 unreached', '1-24 unreached', '1-25 unreached'])
  const twice = { time: [[stamp('2026-12-26 00:00')], [stamp('2027-01-05 00:00')]], reward: [0b10, 0] }
  expect(cards(twice, '2026-12-27 00:00').slice(0, 4)).toEqual(['12-26 claimable', '12-27 claimed', '1-2 unreached', '1-9 unreached'])
})

it.each([
  ['not owned', {}, false, false, [0, 0, 0]],
  ['not owned and over', {}, false, true, [4, 4, 0]],
  ['nothing listed', {}, true, false, [5, 1, 5]],
  ['reached', { 1: { isFinish: 1 }, 2: { num: 3 }, 3: { num: 5 } }, true, false, [3, 2, 2]],
  ['at the cap', { 1: {}, 3: { num: 9 } }, true, false, [4, 4, 2]],
  ['over and claimed', { 3: { num: 5, isFinish: 1 } }, true, true, [4, 4, 4]],
])("a role's tasks: %s", (_name, tasks, isOwned, isExpired, states) => {
  expect(taskStates(tasks, { maxNum: 9, tasks: { 2: { num: 3 }, 3: { num: 5 } } }, isOwned, isExpired)).toEqual(states)
})

it('the bar fills once for each level gained', () => {
  setWorld({ tables: { activity_30: [100, 200, 400].map((levelUpValue, i) => ({ level: i + 1, levelUpValue })) } })
  const steps = (from: number, to: number) => levelSteps(from, to).map(({ level, percent, ms }) => [level, percent, ms].join())
  expect([steps(60, 300), steps(10, 20), steps(300, 900)]).toEqual([['0,100,300', '1,100,750', '2,50,375'], ['0,20,150'], ['2,100,375']])
})

it('the contest names the nearest place that earns more', () => {
  const lists = {
    human_rankArr: [
      [0, 0],
      [1, 2],
      [3, 9],
    ],
    human_base: [500, 300, 100],
    human_coef: [0, 50, 0],
  }
  const activityRuleArg = { bonusScript: ['a', 'b', 'base', 'coef', 'rank', 'base+(b-rank)*coef'] }
  setWorld({ activities: { 33: { activityRuleArg } }, tables: { activity_33: Object.entries(lists).map(([id, list]) => ({ id, list })) } })
  expect([[1, 2, 3, 10, 11].map((rank) => getBonusValue(0, rank)), nextBetterRank(0, 5)]).toEqual([[500, 350, 300, 100, 0], 3])
})

it('the light stops on each result in turn', async () => {
  const ring = new Ring()
  const ended = ring.run([3, 10])
  const stops = [2.1, 0.1, 2.1, 0.1].map((dt) => {
    ring.step(dt)
    return ring.litCell
  })
  await ended
  expect(stops).toEqual([2, 2, 9, 9])
})

const CALENDAR_TABLES = ['activity', 'starSeason', 'activity3', 'activity20', 'shopRMB', 'activity_30'] as const

/** Only the season's sprint waits for the last week of a season. */
it.each([
  ['2026-03-08 23:59', 14],
  ['2026-03-09 00:01', 14],
  ['2029-01-14 08:00', 15],
])('the rows made on %s list every tab', async (now, count) => {
  const today = stamp(now)
  vi.resetModules()
  vi.stubEnv('WISPWOLD_DAY', new Date(today * 1000).toISOString())
  const { rows } = await import('#server/tables')
  vi.unstubAllEnvs()
  const own = { endTime: today + DAY_SECONDS }
  setWorld({
    now,
    user: { maxRoleLevel: 50, firstLoginTime: today - 30 * DAY_SECONDS, modeData: { 2: { humanStar: 60 } } },
    tables: Object.fromEntries(CALENDAR_TABLES.map((table) => [table, [...rows(table)]])),
    records: { 5: { index: 1 }, 12: { index: 1 }, 15: own, 18: own, 25: own },
  })
  const listed = (kind: ActivityModuleType) => MVCMgr.activityProxy.getAllActivityInCenter(kind).length
  expect([listed(ActivityModuleType.ACTIVITY_CENTER), listed(ActivityModuleType.DISCOUNT_CENTER)]).toEqual([count, 15])
})
