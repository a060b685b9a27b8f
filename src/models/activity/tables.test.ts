/** The tables of activities and tasks, whose rows answer from the player's data. */
import { describe, expect, it, vi } from 'vitest'
import { Config } from '#common/Config'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import type { World } from '#models/activity/testing'
import { setClock, setWorld, stamp } from '#models/activity/testing'
import { startModels } from '#models/testing'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { Activity14Config } from '#tables/readers/Activity14Config'
import { Activity20Config } from '#tables/readers/Activity20Config'
import { Activity40Config } from '#tables/readers/Activity40Config'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { activity30Config } from '#tables/readers/activity30Config'
import { activity33Config } from '#tables/readers/activity33Config'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { RewardGuideConfig } from '#tables/readers/RewardGuideConfig'
import { TaskCallingConfig } from '#tables/readers/TaskCallingConfig'
import { TaskDailyConfig } from '#tables/readers/TaskDailyConfig'

const { heard } = startModels()
const row = (id: number) => ActivityConfig.inst.getTypeData(id)!
const ids = (rows: readonly { id: number }[]) => rows.map(({ id }) => id)
const free = (statistics: object) => ({ modeData: { 2: statistics } })

describe('the activity table', () => {
  it('reads dates, activities that a channel hides, and icons with their defaults', () => {
    const icon = { iconUrlData: { url: 'a' }, iconPosData: { area: 2 } }
    setWorld({ activities: { 1: icon, 2: {}, 3: { isOpen: 0 } }, tables: { channelShield: [{ id: '-1', activity: [2, 3] }] } })
    expect(row(1).getDateObj('2021~2~3~10~30~x')).toEqual(new Date(2021, 1, 3, 10, 30))
    expect(row(1).getDateObj('2021-02-03', '-')).toEqual(new Date(2021, 1, 3))
    expect([1, 2, 3].map((id) => row(id).IsOpen)).toEqual([1, 2, 0])
    const icons = [row(1), row(2)].map((one) => [one.iconPkgName, one.iconResName, one.iconUrl, one.hudIndex, one.subIndex, one.showAreaType])
    expect(icons).toEqual([
      ['', 'IconCom', 'a', 100_000, 100_000, 2],
      ['', '', '', 100_000, 100_000, 0],
    ])
  })

  it('requests the icons of running activities once', () => {
    const iconUrlData = { url: 'a' }
    setWorld({ activities: { 1: { iconUrlData }, 2: {}, 3: { iconUrlData, isOpen: 0 }, 4: { iconUrlData, startTime: '2026~1~15~13' } } })
    heard()
    ActivityConfig.inst.checkAllIcon()
    ActivityConfig.inst.checkAllIcon()
    expect(heard()).toEqual([[MainNotes.LOAD_ACTIVITY_ICON, { activityId: 1 }]])
  })

  const keeping = { 29: { activityRuleArg: { keepDays: [7, 3], maxNum: 5 } } }
  const joined = { 29: { time: stamp('2026-03-01 01:00') } }
  const byStars = { 36: { activityRuleArg: { openStar: [5, 10] } } }
  it.each<[string, number, World, boolean]>([
    ['before its end', 9, { activities: { 9: {} }, now: '2026-03-06 23:59' }, false],
    ['after its end', 9, { activities: { 9: {} }, now: '2026-03-07 00:01' }, true],
    ['on the last day after joining', 29, { activities: keeping, records: joined, now: '2026-03-04 23:59' }, false],
    ['after the days after joining', 29, { activities: keeping, records: joined, now: '2026-03-05 00:01' }, true],
    ['never joined', 29, { activities: keeping, now: '2026-01-22 00:01' }, true],
    ['with the last task claimed', 29, { activities: keeping, records: { 29: { tasks: { 3: { num: 5, isFinish: 1 } } } } }, true],
    ['within the stars', 36, { activities: byStars, user: free({ humanStar: 10 }) }, false],
    ['above the stars', 36, { activities: byStars, user: free({ humanStar: 11 }) }, true],
    ['past its refreshing', 23, { activities: { 23: { activityRuleArg: { stopRefreshDate: '2026-1-14', overDate: '2026-2-1' } } } }, true],
  ])('%s, activity %i is expired or not', (_, id, world, isExpired) => {
    setWorld(world)
    expect(row(id).isExpired).toBe(isExpired)
  })

  const dailyTask = { taskDaily: [{ taskID: 1, num: 1 }] }
  it.each<[number, World, number]>([
    [7, { tables: dailyTask, user: { taskDaily: { finish: [1] } } }, 1012],
    [7, { tables: dailyTask, user: { taskDaily: { finish: [] } } }, 12],
    [6, {}, 1012],
    [5, { tables: { activity5: [{ id: 1, days: 2 }] } }, 1012],
    [5, { now: '2026-01-21 00:01' }, 12],
    [8, { records: { 8: { 3: { selectID: 1 } } } }, 1012],
    [8, { records: { 8: { 1: { reach: 1 }, 3: { selectID: 1 } } } }, 12],
    [23, { records: { 23: { canOpen: 0, dayCnt: 2, buyGiftCnt: 1 } } }, 1012],
    [23, { records: { 23: { canOpen: 0, dayCnt: 2 } } }, 12],
  ])('activity %i moves back when it is finished (%#)', (id, world, index) => {
    setWorld({ ...world, activities: { [id]: { index: 12 } } })
    expect(row(id).activityIndex).toBe(index)
  })

  it.each([
    [{ 1: { 1: 2 } }, false],
    [{ 1: { 1: 1 } }, true],
    [{ 1: {} }, true],
    [undefined, true],
  ])('limits purchases: %j', (buyLimit, canBuy) => {
    setWorld({ activities: { 21: { activityRuleArg: { 1: { limitType: 1, limitTimes: 2 } } } }, records: { 21: { buyLimit } } })
    expect(ActivityConfig.inst.canBuyLimitItem(21, 1)).toBe(canBuy)
  })
})

describe('tasks of activities', () => {
  it('goals are sorted: claimable, in progress, claimed; the table itself isn’t changed', () => {
    const activity3 = [
      { id: 1, condition: { level: 1 } },
      { id: 5, condition: { roleType: RoleType.GHOST, level: 10 } },
      { id: 2, condition: { roleType: RoleType.HUMAN, level: 10 } },
      { id: 3, condition: { completeGameCnt: 3, level: 99 } },
    ]
    setWorld({ tables: { activity3 }, user: { campMaxRoleLevel: { 1: 9, 2: 10 }, ...free({ completeGameCnt: 3 }) }, records: { 3: { data: { 1: 1 } } } })
    expect(ids(Activity3Config.inst.getTaskList())).toEqual([3, 5, 2, 1])
    expect(ids(Activity3Config.inst.dicList)).toEqual([1, 5, 2, 3])
    expect(Activity3Config.inst.getAllTaskState()).toEqual({ 1: 2, 2: 0, 3: 1, 5: 1 })
  })

  it('dated tasks fill their text and last until the end of their last day', () => {
    const task = { id: 1, desc: '{progress}/{condition.num} {none.x} {displayDesc}', startTime: '2026.01.02', endTime: '2026.01.15', condition: { num: 5 } }
    setWorld({ tables: { activity14: [task] }, records: { 14: { task: { 1: { num: 0 } } } }, now: '2026-01-15 23:59:58' })
    const [made] = Activity14Config.inst.dicList
    expect([made.displayDesc, made.startTimeStr, made.taskState]).toEqual(['0/5 {none.x} {displayDesc}', '01月02日', 2])
    setClock('2026-01-15 23:59:59')
    expect(made.taskState).toBe(1)
  })

  it('only the equipment of the best role counts', () => {
    const item = [4, 3].map((quality) => ({ id: quality, subType: 1, quality }))
    const activity20 = [
      { id: 1, condition: { num: 3, subType: [1, 2], level: 4 } },
      { id: 2, condition: { type: 'EVENT_FEED_EQUIP', num: 2 } },
    ]
    const roles = [
      { id: 101, canUse: 1, equipList: { 1: 'a', 2: 'b', 3: 'plain', 4: 'gone' } },
      { id: 102, canUse: 1, equipList: { 1: 'c' } },
    ]
    setWorld({ tables: { item, activity20, role: [{ id: 101 }, { id: 102 }] }, roles, records: { 20: { task: { 2: { num: 7 } } } } })
    MVCMgr.itemProxy.init(['a', 'b', 'c', 'plain'].map((rid) => ({ rid, id: rid === 'plain' ? 3 : 4, amount: 1 })))
    expect(Activity20Config.inst.getTaskList().map((task) => [task.id, task.taskCount])).toEqual([
      [2, 2],
      [1, 2],
    ])
  })

  it('the feast’s days follow the servers’ calendar', () => {
    const activity40 = [
      { id: 1, type: 1 },
      { id: 2, type: 2, condition: { time: 20260201 } },
      { id: 3, type: 9 },
    ]
    setWorld({ tables: { activity40 }, records: { 40: { time: stamp('2026-01-31 01:00') } }, now: '2026-01-31 23:59' })
    const unlocks = () => Activity40Config.inst.dicList.map((task) => Activity40Config.inst.getUnLock(task))
    expect(unlocks()).toEqual([
      { actUnlock: true, timeUnlockFlag: false, btnTip: '次日登录解锁', taskTip: '2月1日解锁' },
      { actUnlock: true, timeUnlockFlag: false, btnTip: '大年初一解锁', taskTip: '2月1日解锁' },
      { actUnlock: true, timeUnlockFlag: false },
    ])
    setClock('2026-02-01 00:00')
    expect(unlocks().map((unlock) => unlock?.timeUnlockFlag)).toEqual([true, true, false])
  })

  it('ladders of levels and of places', () => {
    const activity_30 = [10, 100, 300].map((levelUpValue, i) => ({ level: i + 1, levelUpValue }))
    setWorld({
      tables: {
        activity_30,
        activity_33: [
          {
            id: 'human_rankArr',
            list: [
              [0, 0],
              [1, 2],
              [3, 9],
            ],
          },
        ],
      },
    })
    expect([5, 99, 100, 1000].map((count) => activity30Config.inst.getLevel(count))).toEqual([0, 1, 2, 3])
    expect([3, 4].map((level) => activity30Config.inst.getTypeData(level)?.level)).toEqual([3, undefined])
    expect([0, 1, 2, 3, 10, 11].map((place) => activity33Config.inst.getRankIndex(0, place))).toEqual([-1, 0, 1, 1, 2, -1])
  })
})

describe('task tables', () => {
  it('tasks of the first days wait for their day, and are counted here or by the server', () => {
    const activity5 = [
      { id: 1, days: 1, condition: { type: 'other', num: 2 } },
      { id: 2, days: 1, condition: { type: 'followNum' } },
      { id: 3, days: 1, condition: { type: 'townWiki' } },
      { id: 4, days: 1, condition: { type: 'modeData', field: 'winCnt', num: 2 } },
      { id: 5, days: 2, condition: { type: 'followNum' } },
      { id: 6 },
    ]
    const user = { followNum: 1, townWiki: { index: 1 }, ...free({ winCnt: 2 }) }
    setWorld({ tables: { activity5 }, user, records: { 5: { finish: { 2: 1 }, task: { 1: { num: 2 } } } } })
    const config = NewPlayerTaskConfig.inst
    expect([config.totalDay, config.canRewardByDay(1), config.canRewardByDay(2), config.getFinishTaskAmount(1)]).toEqual([2, [1, 4], [], 3])
    expect(ids(config.getTaskList(1))).toEqual([1, 4, 3, 2])
    setClock('2026-01-16 00:00')
    expect(config.canRewardByDay(2)).toEqual([5])
  })

  it.each([
    [40, [1]],
    [50, [1, 10_002]],
  ])('with %i activity points, the daily ids to claim are %j', (actNum, finished) => {
    const taskDaily = [
      { taskID: 1, group: 1, num: 2 },
      { taskID: 2, group: 1, num: 2 },
      { taskID: 3, group: 2, num: 50 },
      { taskID: 4, group: 2, num: 10 },
    ]
    setWorld({ tables: { taskDaily }, user: { taskDaily: { actNum, doing: { 1: { num: 2 }, 2: { num: 1 } }, finish: [4] } } })
    expect(TaskDailyConfig.inst.getFinishID()).toEqual(finished)
  })

  it.each([
    [false, { nums: [5, 1] }, 0],
    [true, { nums: [5, 1] }, 1],
    [true, { nums: [5, 3] }, 0],
    [false, { nums: [5, 3], flag: 1 }, 2],
    [false, {}, 1],
  ])('a calling task, all targets %s, with %j is in state %i', (finishAllNums, progress, state) => {
    setWorld({ tables: { taskCalling: [{ taskID: 1, nums: [5, 3], finishAllNums }] }, user: { taskCalling: { 1: progress } } })
    expect(TaskCallingConfig.inst.getState(1)).toBe(state)
  })

  it.each<[number, object, [value: number, max: number, claimed: boolean]]>([
    [1, { modeData: { 1: { humanGameCnt: 1 }, 2: { humanGameCnt: 1 } } }, [2, 3, false]],
    [4, { modeData: { 1: { completeGameCnt: 9 } }, rewardGuide: { finish: { 4: 1 } } }, [0, 5, true]],
    [6, free({ humanStar: 2, ghostStar: 4 }), [4, 7, true]],
    [8, { totalLoginDay: 3, sevenDaysFlag: 0b010 }, [1, 1, false]],
    [8, { totalLoginDay: 4, sevenDaysFlag: 0b010 }, [0, 0, false]],
    [8, { totalLoginDay: 4, sevenDaysFlag: 0b110 }, [1, 1, true]],
    [10, { totalLoginDay: 7 }, [0, 1, false]],
  ])('entry %i of the reward guide (%#)', (id, user, expected) => {
    setWorld({
      user,
      activities: { 11: { activityRuleArg: { needStar: { 1: 7 } } } },
      tables: { rewardGuide: [{ id, arg: { id: 11 }, condition: { num: 5 } }], activity3: [{ id: 11, condition: { completeGameCnt: 3 } }] },
      records: { 11: { reward: 1 } },
    })
    const { progressValue, progressMax, isReceivedReward } = RewardGuideConfig.inst.getState(id)
    expect([progressValue, progressMax, isReceivedReward]).toEqual(expected)
  })
})

it('a switch is on with 1 only, and the shop for real money never in a review build', ({ onTestFinished }) => {
  const values = { WispwoldCustomize: 2, WispwoldShopRMB: 1, WispwoldTreasure: 1 }
  setWorld({ tables: { functionSwitch: Object.entries(values).map(([id, value]) => ({ id, value })) } })
  const switches = FunctionSwitchConfig.inst
  expect([switches.enableCustomize, switches.enableShopRMB, switches.enabledTreasure]).toEqual([false, true, true])
  const review = vi.spyOn(Config, 'iosGameReview', 'get').mockReturnValue(true)
  onTestFinished(() => review.mockRestore())
  expect(switches.enableShopRMB).toBe(false)
})
