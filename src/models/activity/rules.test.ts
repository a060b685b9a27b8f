/*
 * Checks the activity model against small worlds: red dots and claimable rewards, the tip about
 * new rewards, what the centers list and open, and calculations for single activities. Most cases
 * use `enter` to set up one activity with its record and then ask the shared model. That model
 * outlives a case, so each one builds its world anew before it asks. Unless a case names another
 * time, the clock stands at 12:00 on 15 January 2026, a Thursday.
 */
import { describe, expect, it, vi } from 'vitest'
import { ActivityModuleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { CustomData } from '#models/ActivityProxy'
import { ActivityDefine } from '#models/activity/ActivityDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { World } from '#models/activity/testing'
import { setWorld, stamp } from '#models/activity/testing'
import { startModels } from '#models/testing'
import type { ActivityData } from '#models/vo/ActivityInfo'
import { Mediator } from '#platform/notify/Mediator'
import { Notification } from '#platform/notify/Notification'

/**
 * `heard` returns the notifications since its last call, so a test can call it once beforehand to
 * drop those of its setup.
 */
const { heard } = startModels()
const model = () => MVCMgr.activityProxy
const note = (name: string, body?: unknown) => new Notification(name, body, undefined)
/**
 * Keeps a record from counting as new, which would bring a dot of its own. With it, activity 36
 * has a reward waiting but no dot.
 */
const seen = { commIndex: 1 }

/** What each activity needs beside its record. */
const args: Record<number, object> = {
  1: { maxValue: 6 },
  2: { limit: [{ cnt: 3 }, { cnt: 100 }] },
  8: { neiCeTime: { 3: { startTime: 20260115, endTime: 20260120 } }, gongCeTime: { startTime: 20260101 }, dayBonus: { 1: [1, 2, 3] } },
  12: { needWinCnt: 3, needStar: { 1: 5, 2: 7 } },
  15: { needWinCnt: [2, 3] },
  17: { cd: [300, 600] },
  18: { tasks: { 1: { num: 1 }, 2: { num: 1 } } },
  19: { weekBonus: [1, 2, 3] },
  23: { stopRefreshDate: '2026-01-17', overDate: '2026-03-10', dayCnt: 3 },
  25: { freeInfo: [{ freeLevel: 1 }, { freeLevel: 2 }, { freeLevel: 9 }], buyInfo: [1] },
  29: { keepDays: [7, 3], maxNum: 9, tasks: { 1: { num: 2 } } },
  30: { keepDays: [7, 3], roleID: 101, tasks: { 1: { num: 2 } } },
  34: { startID: 2, emoney: [10, 20] },
  39: { phase: 2 },
  40: { openStar: 5 },
}
/**
 * The rows hold just what the cases count. In `activity5`, a `followNum` of 2 meets the first two
 * conditions. In `star_2`, id 1 covers the stars 0 to 9, id 2 covers 10 to 19 and id 3 covers 20
 * to 29.
 */
const tables: World['tables'] = {
  activity3: [1, 2].map((id) => ({ id, condition: { level: id } })),
  activity5: [
    ...[1, 2].map((id) => ({ id, days: 1, condition: { type: 'followNum', num: id } })),
    { id: 3, days: 1, condition: { type: 'humanStar', num: 5 } },
  ],
  activity20: [{ id: 1, condition: { type: 'EVENT_FEED_EQUIP' } }],
  activity_30: [
    { level: 1, levelUpValue: 10, bonus: { money: 1 } },
    { level: 2, levelUpValue: 20 },
  ],
  taskCalling: [{ taskID: 1, nums: [1] }],
  taskDaily: [1, 2].map((taskID) => ({ taskID, group: 1, num: 1 })),
  monthAndWeeklyCard: [{ channel: 13, fileName: 'season', rewardCntFileName: 'seasonCnt', rewardFileName: 'seasonFlag' }],
  role: [{ id: 101, skinList: [1001] }],
  star_2: [1, 2, 3].map((id) => ({ id, rang: [10 * id - 10, 10 * id - 1] })),
  starSeason: [{ id: 1, startTime: '2026~1~1', endTime: '2026~1~23' }],
}

/**
 * `world` can replace the tables and roles, but its records are merged with the one given here,
 * which wins for the same id. `undefined` adds no record, though the activity still has its row.
 */
function enter(id: number, record: ActivityData | undefined, world: World = {}, columns: object = {}): void {
  const roles = [{ id: 101, canUse: 1, day: -1 }]
  setWorld({
    tables,
    roles,
    activities: { [id]: { activityRuleArg: args[id], ...columns } },
    ...world,
    records: { ...world.records, ...(record && { [id]: record }) },
  })
}

describe('red dots and rewards', () => {
  // A period that starts on this Saturday has gifts on the 10th, 11th and 17th, and two of them
  // have come by the 15th. With `reward: [0b01]` one is left; with none taken, `flag: [1]` adds
  // the bonus for paying and makes three.
  const saturday = stamp('2026-01-10 00:00')
  const month = stamp('2026-02-15 00:00')
  const cards = { weeklyCard: month, weeklyCardRewardCnt: 1, monthCard: month, monthCardRewardCnt: 1, monthCardFlag: 1, season: month, seasonCnt: '3' }
  const daily = { taskDaily: { doing: { 1: { num: 1 } }, finish: [] } }
  interface Case {
    user?: object
    custom?: CustomData
  }

  // Dots and rewards are expected separately, because a dot goes away once the page has noted what
  // it showed, while the reward stays until it is taken. In activity 1, a reward taken on the 15th
  // at 00:30 blocks the other one until the 16th, but one taken on the 14th at 23:30 no longer
  // does. In activity 8, `0b11` covers the gifts up to day 2, so on day 3 one waits.
  it.each<[id: number, what: string, record: ActivityData | undefined, dots: number, rewards: number, more?: Case]>([
    [1, 'not paid', { value: 5 }, 0, 0],
    [1, 'paid', { value: 6 }, 1, 0],
    [1, 'paid and shown', { value: 6 }, 0, 0, { custom: { state1: 1, state2: 1 } }],
    [1, 'one taken after midnight', { value: 6, flag: 1, time: stamp('2026-01-15 00:30') }, 0, 0],
    [1, 'one taken before midnight', { value: 6, flag: 1, time: stamp('2026-01-14 23:30') }, 1, 0],
    [2, '100 is taken', { cnts: [3, 100] }, 1, 1],
    [2, 'read', { cnts: [3, 0] }, 0, 1, { custom: { lastReadCnts: [3, 0] } }],
    [3, 'new', {}, 1, 2, { user: { maxRoleLevel: 2 } }],
    [3, 'two reached', seen, 2, 2, { user: { maxRoleLevel: 2 } }],
    [3, 'one of them read', undefined, 1, 2, { user: { maxRoleLevel: 2 }, custom: { lastState: { 1: 1, 2: 0 } } }],
    [5, 'many unseen', {}, 1, 1, { user: { followNum: 2 } }],
    [5, 'all seen', {}, 0, 1, { user: { followNum: 2 }, custom: { lastState: { 1: [2, 1] } } }],
    [6, 'reached', {}, 1, 1, { user: { taskCalling: { 1: { nums: [1] } } } }],
    [7, 'read', {}, 0, 1, { user: daily, custom: { lastReadCnts: 1 } }],
    [8, 'no record', undefined, 1, 0],
    [8, 'third stage reached', { ...seen, 3: { reach: 1 } }, 1, 0],
    [8, 'gifts of the days so far taken', { ...seen, day: 2, 1: { reach: 1, reward: 0b11 } }, 0, 0],
    [8, 'a gift waits', { ...seen, day: 3, 1: { reach: 1, reward: 0b11 } }, 0, 1],
    [11, 'ready', { flag: 1 }, 1, 1],
    [35, 'taken', { flag: 1, reward: 1 }, 0, 0],
    [36, 'seen and ready', { ...seen, flag: 1 }, 0, 1],
    [12, 'no record', undefined, 0, 0],
    [12, 'a star short', { ...seen, winCnt: 3, humanStar: 5, ghostStar: 6 }, 0, 0],
    [12, 'reached', { ...seen, winCnt: 3, humanStar: 5, ghostStar: 7 }, 1, 1],
    [14, 'no record', undefined, 1, 0],
    [14, 'read', { flag: 1 }, 0, 0],
    [15, 'a win short', { ...seen, winCnt: [2, 2] }, 0, 0],
    [15, 'reached', { ...seen, winCnt: [2, 3] }, 1, 0],
    [16, 'week and season unclaimed', seen, 2, 0, { user: cards }],
    [16, 'the week seen', seen, 1, 0, { user: cards, custom: { weekCardDot: 2 } }],
    [16, 'ended an hour ago', seen, 0, 0, { user: { weeklyCard: stamp('2026-01-15 11:00'), weeklyCardRewardCnt: 1 } }],
    [18, 'one more than read', { ...seen, tasks: { 1: { num: 1 }, 2: { num: 1 }, 3: { num: 1, finish: 1 } } }, 1, 2, { custom: { recvCount: 1 } }],
    [19, 'fewer than read', { time: [[saturday]], reward: [0b01] }, 1, 1, { custom: { oldCount: 3 } }],
    [19, 'with the bonus for paying', { time: [[saturday]], flag: [1] }, 3, 3],
    [20, 'reached', { task: { 1: { num: 1 } } }, 1, 1],
    [25, 'one of two taken', { reward: { 0: 1 } }, 1, 1, { user: { maxRoleLevel: 2 } }],
    [25, 'read', {}, 0, 1, { custom: { canGet: { 0: true } } }],
    [29, 'reached since it was shown', { tasks: { 1: { num: 2 } } }, 1, 1, { custom: { tasks: { 1: { num: 1 } } } }],
    [29, 'shown as reached', { tasks: { 1: { num: 2 } } }, 0, 1, { custom: { tasks: { 1: { num: 2 } } } }],
    [30, 'a level more', { ...seen, cnt: 20 }, 1, 1, { custom: { canGet: { tasks: [], levels: [1] } } }],
    [30, 'nothing reached', { ...seen, cnt: 9, tasks: { 1: { num: 1 } } }, 0, 0],
    [33, 'odd flags are new', { commIndex: 'x' }, 1, 0],
    [34, 'never shown', {}, 1, 0],
    [44, 'no times', { ...seen, times: 0 }, 1, 0],
    [44, 'some times', { ...seen, times: 2 }, 0, 0],
    [4, 'no rule', {}, 0, 0],
  ])('activity %i, %s', (id, _, record, dots, rewards, { user, custom } = {}) => {
    enter(id, record, { user })
    model().setCustomData(id, custom)
    expect([model().isShowActivityTip(id), model().canGetReward(id)]).toEqual([dots, rewards])
  })

  it('a closed activity has none, and notifications about other activities don’t change a known 0', () => {
    enter(33, {}, {}, { isOpen: 0 })
    expect(model().isShowActivityTip(33)).toBe(0)
    enter(33, {})
    const foreign = note(MainNotes.USER_DATA_UPDATE)
    const dotsWith = (record: ActivityData, asking?: Notification) => {
      model().updateUserActivityData({ 33: record })
      return model().isShowActivityTip(33, asking)
    }
    // The four calls run in order and build on each other. The foreign notification lets a known 1
    // drop to 0, but then the 0 stays in spite of the new record, until a notification about
    // activity data arrives.
    expect([dotsWith({}), dotsWith(seen, foreign), dotsWith({}, foreign), dotsWith({}, note(MainNotes.UPDATE_USER_ACTIVITY_INFO))]).toEqual([1, 0, 0, 1])
  })

  it.each([{ modeData: { 2: {} } }, { mode: 2, updateData: {} }])('a game brings the dot of the stars that it has won: %o', (data) => {
    enter(5, {})
    const dots = (update: object) => model().isShowActivityTip(5, note(MainNotes.USER_DATA_UPDATE, { data: update }))
    const before = dots(data)
    MVCMgr.userProxy.initModeData({ 2: { humanStar: 5 } })
    // The stars are already there for the last two answers, yet `{ money: 1 }` keeps the known 0.
    // Without that middle answer, a model that counts again on every push would pass too.
    expect([before, dots({ money: 1 }), dots(data)]).toEqual([0, 0, 1])
  })
})

describe('new rewards', () => {
  /** Checks the rules like the lobby, which checks again at once after a rule has noted something. */
  function tips(): boolean[] {
    const answers: boolean[] = []
    // The notification about custom data has to be among these: a rule that notes something sends
    // it, and so a second check runs inside the first.
    const names = model().concatActivityNotiInterests([MainNotes.UPDATE_USER_ACTIVITY_INFO, MainNotes.UPDATE_USER_ACTIVITY_CUSTOM_DATA])
    MVCMgr.facade.removeMediator('tips')
    MVCMgr.facade.registerMediator(
      Object.assign(new Mediator('tips'), {
        listNotificationInterests: () => names,
        // An inner check ends first, so its answer is pushed before that of the outer one. The
        // test therefore counts the true answers and ignores their places.
        handleNotification: (one: Notification) => answers.push(model().checkNewReward(one)),
      }),
    )
    return answers
  }
  // A `null` record leaves the activity data alone, so only the change of `user` can bring the
  // tip.
  type Step = [record: ActivityData | null, isTip: boolean, user?: object]

  // The steps of a row share one state. In activity 2 the first limit is 3: a count of 2 is too
  // low, 3 brings the tip, and neither 3 again nor 100 is news. In activity 11 the flag falls back
  // to 0, after which 1 counts as new again.
  it.each<[number, ...Step[]]>([
    [2, [{ cnts: [2] }, false], [{ cnts: [3] }, true], [{ cnts: [3] }, false], [{ cnts: [100] }, false]],
    [3, [{}, true], [{}, false], [{}, true, { maxRoleLevel: 2 }]],
    [5, [null, true, { followNum: 1 }], [{}, false], [null, true, { followNum: 2 }], [null, true, { modeData: { 2: { humanStar: 5 } } }]],
    [6, [{}, false], [null, true, { taskCalling: { 1: { nums: [1] } } }], [null, false, { taskCalling: { 1: { nums: [1] } } }]],
    [7, [null, true, { taskDaily: { doing: { 2: { num: 1 } } } }], [{}, false], [null, true, { taskDaily: { doing: { 1: { num: 1 } } } }]],
    [11, [{ flag: 0 }, false], [{ flag: 1 }, true], [{ flag: 2 }, false], [{ flag: 0 }, false], [{ flag: 1 }, true]],
    [12, [{ winCnt: 3, humanStar: 5, ghostStar: 7 }, true], [{ winCnt: 4, humanStar: 5, ghostStar: 7 }, false]],
    [18, [{ tasks: { 1: { num: 1 } } }, true], [{ tasks: { 1: { num: 1, finish: 1 } } }, false], [{ tasks: { 2: { num: 1 } } }, true]],
    [25, [{}, false], [null, true, { maxRoleLevel: 2 }], [null, false, { maxRoleLevel: 3 }]],
    [30, [{ cnt: 10 }, true], [{ cnt: 15 }, false], [{ cnt: 15, tasks: { 1: { num: 2 } } }, true]],
    [35, [{ flag: 1 }, true], [{ flag: 1 }, false], [{ flag: 2 }, true], [{ flag: 3, reward: 1 }, false]],
  ])('activity %i tells of each once, and keeps what its page has noted', (id, ...steps) => {
    // Removed before the setup, so that a mediator left by a failed case can't run the rules on it
    // and note something early.
    MVCMgr.facade.removeMediator('tips')
    enter(id, undefined)
    // The rules store their notes in the same custom data and must keep this value, which the last
    // line checks.
    model().setCustomData(id, { ofThePage: 1 })
    const answers = tips()
    const told = steps.map(([record, , user]) => {
      if (user) MVCMgr.userProxy.updateUserInfo(user as never)
      if (record) model().updateUserActivityData({ [id]: record })
      // `splice(0)` empties the shared array, so each number belongs to one step. A tip told twice
      // would give 2 and fail as well.
      return answers.splice(0).filter(Boolean).length
    })
    MVCMgr.facade.removeMediator('tips')
    expect(told).toEqual(steps.map(([, isTip]) => Number(isTip)))
    expect(model().getCustomData(id)?.ofThePage).toBe(1)
  })

  it('all rules run, also after one has found a reward', () => {
    const records = { 35: { flag: 1 }, 36: { flag: 1 } }
    setWorld({ activities: { 35: {}, 36: {} }, records })
    const push = note(MainNotes.UPDATE_USER_ACTIVITY_INFO, records)
    // Both activities have news in the same push. If the check stopped at the first, the second
    // call would find the other one and answer true.
    expect([model().checkNewReward(push), model().checkNewReward(push)]).toEqual([true, false])
  })
})

describe('the centers', () => {
  it('list what is open, theirs and within reach, in order', () => {
    // 103 belongs to the other center, 104 needs a higher level and 107 is shielded. 106 names
    // something that plain objects inherit, so a bare lookup by name would find a function instead
    // of no rule. 100 comes last despite its lowest id, because `index` decides first.
    const activities = {
      100: { index: 2 },
      101: { index: 1 },
      102: { index: 1 },
      103: { moduleType: ActivityModuleType.DISCOUNT_CENTER },
      104: { level: 2 },
      105: { displayRule: '' },
      106: { displayRule: 'toString' },
      107: {},
    }
    setWorld({ activities, tables: { channelShield: [{ id: '-1', activity: [107] }] } })
    const listed = (type?: ActivityModuleType) =>
      model()
        .getAllActivityInCenter(type)
        .map(({ id }) => id)
    expect([listed(), listed(ActivityModuleType.DISCOUNT_CENTER)]).toEqual([[101, 102, 100], [103]])
  })

  const inAnHour = stamp('2026-01-15 13:00')
  const anHourAgo = stamp('2026-01-15 11:00')
  // Neighboring rows mark the edges of a rule. `act_23` still lists the activity late on the 17th,
  // its `stopRefreshDate`, but on the 18th only if `canOpen` isn't 0. `act_39` looks at the money
  // of phase 2 alone and allows 1000, but not 1001. `act_8` has three gifts, so `0b011` leaves one
  // and `0b111` none.
  it.each<[rule: string, id: number, record: ActivityData | undefined, isListed: boolean, world?: World]>([
    ['data_endTime', 9, { endTime: inAnHour }, true],
    ['data_endTime', 9, { endTime: anHourAgo }, false],
    ['cfg_timeRange', 9, undefined, false, { now: '2026-03-07 00:00' }],
    ['act_1', 1, { flag: 3 }, false],
    ['act_1', 1, {}, false, { now: '2025-12-31 23:59' }],
    ['act_1', 1, {}, false, { now: '2026-03-07 00:01' }],
    ['always_show', 7, {}, true, { now: '2026-03-07 00:01' }],
    ['act_3', 3, { data: { 1: 1, 2: 1 } }, false],
    ['act_5', 5, { finish: { 1: 1 } }, true],
    ['act_8', 8, { 1: { reach: 1, reward: 0b011 } }, true],
    ['act_8', 8, { 1: { reach: 1, reward: 0b111 } }, false],
    ['act_11', 11, { flag: 1 }, false],
    ['act_11', 11, { flag: 1 }, true, { records: { 35: { reward: 1 } } }],
    ['act_14', 14, undefined, false],
    ['act_14', 14, undefined, true, { now: '2026-01-16 00:00' }],
    ['act_15', 15, { flag: 1, endTime: inAnHour }, false],
    ['act_18', 18, { endTime: inAnHour, tasks: { 1: { finish: 1 } } }, true],
    ['act_18', 18, { endTime: inAnHour, tasks: { 1: { finish: 1 }, 2: { finish: 1 } } }, false],
    ['act_23', 23, { canOpen: 0 }, true, { now: '2026-01-17 23:00' }],
    ['act_23', 23, { canOpen: 0 }, false, { now: '2026-01-18 01:00' }],
    ['act_23', 23, { canOpen: 1 }, true, { now: '2026-01-18 01:00' }],
    // What is left is opened after the date of its row, too.
    ['act_23', 23, { canOpen: 1 }, true, { now: '2026-03-08 00:00' }],
    ['act_25', 25, { endTime: inAnHour, reward: [1, 1, 1] }, true],
    ['act_25', 25, { endTime: inAnHour, reward: [1, 1, 1], isBuy: [1] }, false],
    ['act_30', 30, { rbit: '\u007f' }, true],
    ['act_30', 30, {}, false, { now: '2026-01-22 00:01' }],
    ['act_39', 39, { moneys: { 1: 5000, 2: 1000 } }, true],
    ['act_39', 39, { moneys: { 2: 1001 } }, false],
    ['act_40', 40, {}, false],
    ['act_40', 40, {}, true, { user: { modeData: { 2: { ghostStar: 5 } } } }],
  ])('%s of activity %i with %j: %s', (displayRule, id, record, isListed, world) => {
    enter(id, record, world, { displayRule })
    expect(model().getAllActivityInCenter().length).toBe(Number(isListed))
  })

  it('an activity opens in the center from its table row, unless the caller names another one', ({ onTestFinished }) => {
    // The stub keeps the center from opening, so the test can look at the arguments and end the
    // wait itself with the notification.
    const open = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
    onTestFinished(() => open.mockRestore())
    setWorld({ activities: { 16: { moduleType: ActivityModuleType.DISCOUNT_CENTER, moduleName: 'MonthCard' } } })
    ActivityMgr.openActivity(404)
    ActivityMgr.openActivity(16, { moduleType: ActivityModuleType.STANDALONE, delayCookie: 3 })
    ActivityMgr.openActivity(16)
    expect(open.mock.calls).toEqual([
      ['MonthCard', true, { moduleType: ActivityModuleType.STANDALONE, activityId: 16, delayCookie: 3 }],
      ['ActivityCenter', true, { moduleType: ActivityModuleType.DISCOUNT_CENTER, gotoPage: 16 }],
    ])
    // Popups wait only until the center is there, whichever it is, and only for one that will come.
    expect(model().activityCenterIsOpening).toBe(true)
    MVCMgr.facade.sendNotification(MainNotes.MODULE_OPEN_COMPLETE, 'ActivityCenter')
    expect(model().activityCenterIsOpening).toBe(false)
    // The rest needs the real method. The row leads to a center again, so the flag goes up, and it
    // has to be down by the time `openActivity` returns.
    open.mockRestore()
    ActivityMgr.openActivity(16, { delayCookie: 4 })
    expect(model().activityCenterIsOpening).toBe(false)
  })
})

describe('the model', () => {
  it('replaces the whole record, and the notification contains the push itself', () => {
    enter(14, { flag: 2, task: {} })
    // Bits count from 1 here: a flag of 2 is `0b10`, so bit 1 is off and bit 2 is on.
    expect([1, 2].map((bit) => ActivityMgr.getActivityFlagBit(14, 'flag', bit))).toEqual([false, true])
    heard()
    const push = { 14: { commIndex: 1 }, isAllActivity: true }
    model().updateUserActivityData(push)
    expect(heard()).toEqual([[MainNotes.UPDATE_USER_ACTIVITY_INFO, push]])
    // `isAllActivity` comes with the push but is no activity, so it must not end up among the
    // records.
    expect(Object.keys(model().userActivityData)).toEqual(['14'])
    expect(model().getActivityData(14)).toMatchObject({ isNew: false, activityData: push[14] })
    // The new record has no `flag`. If records were merged, the old 2 would still answer true.
    expect(ActivityMgr.getActivityFlagBit(14, 'flag', 2)).toBe(false)
  })

  // The waits are 300 and 600 seconds. Without a record the first one starts now, hence 05:00.
  // With index 2 both gifts are taken: one hour is left until midnight and the first wait comes on
  // top, so 3600 + 300 seconds give 65:00.
  it.each([
    [undefined, { canGet: false, time: '05:00', tomorrow: false }],
    [
      { index: 1, nextTime: stamp('2026-01-15 23:07:05') },
      { canGet: false, time: '07:05', tomorrow: false },
    ],
    [
      { index: 1, nextTime: stamp('2026-01-15 23:00') },
      { canGet: true, time: '', tomorrow: false },
    ],
    [{ index: 2 }, { canGet: false, time: '65:00', tomorrow: true }],
  ])('the online gift with %j', (record, state) => {
    enter(17, record, { now: '2026-01-15 23:00' })
    expect(model().getOnlineGiftState()).toEqual(state)
  })

  it('weekend gifts come on Saturdays and Sundays, a row for each period', () => {
    const gifts = () =>
      model()
        .getWeekEndGiftState()
        .map(({ date, state }) => `${date.getDate()}:${state}`)
        .join(' ')
    enter(19, undefined)
    // From Thursday the 15th, the next weekend days are the 17th, the 18th and the 24th. Nothing
    // was bought, so none can be taken.
    expect(gifts()).toBe('17:0 18:0 24:0')
    enter(19, { time: [[stamp('2026-01-04 00:00')], [stamp('2026-01-11 00:00')]], reward: [0b010] })
    // The first period starts on Sunday the 4th, and bit 1 marks its second gift as taken, hence
    // `10:2`. The second period starts on Sunday the 11th, overlapping the first.
    expect(gifts()).toBe('4:1 10:2 11:1 11:1 17:0 18:0')
    enter(19, { time: [[stamp('2026-01-05 00:00')], [stamp('2026-01-12 00:00')]] })
    // Both starts are Mondays. The first period keeps the 5th, while the later one moves from the
    // 12th to the 17th.
    expect(gifts()).toBe('5:1 10:1 11:1 17:0 18:0 24:0')
    enter(19, { time: 0, flag: [1] })
    // A `time` that isn't a list has no periods, and the count is 0 even with a bonus for paying
    // in `flag`.
    expect([gifts(), model().getWeekEndGiftCount()]).toEqual(['', 0])
    // Searching a Saturday after no date would never end.
    enter(19, { time: [[]] })
    expect(model().getWeekEndGiftCount()).toBe(0)
  })

  it('counts the remaining keys, the daily emoney, and days rounded up', () => {
    enter(23, { dayCnt: 1 })
    // Two days until the 17th with 3 keys each, plus 1 from the record, make 7. On the 19th the
    // sum is negative, and the result stops at 0.
    expect(model().getActivity23CanBuyCount()).toBe(7)
    enter(23, { dayCnt: 1 }, { now: '2026-01-19 12:00' })
    expect(model().getActivity23CanBuyCount()).toBe(0)
    const emoney = [5, 25, 99].map((ghostStar) => {
      enter(34, {}, { user: { modeData: { 2: { ghostStar } } } })
      return model().getActivity34Emoney()
    })
    // Star 5 is in grade 1, below the `startID` of 2. Star 25 is in grade 3, so index 3 - 2 = 1
    // gives 20. Star 99 is in no grade.
    expect(emoney).toEqual([0, 20, 0])
    // One second more than a day from now already counts as 2.
    expect(ActivityDefine.getDayByTimeStamp(stamp('2026-01-16 12:00:01'))).toBe(2)
  })
})
