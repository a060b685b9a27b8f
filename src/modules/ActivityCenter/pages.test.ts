/** A seasoned guest goes through the pages, on a device far from the servers' time zone. */

import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { ActivityModuleType, GameModeID, ItemId, RoleType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ServerTime } from '#common/ServerTime'
import { written } from '#content/tables/calendar'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { goToTask } from '#modules/Activity7/goJumps'
import { streakLine } from '#modules/Activity23/StreakBanner'
import { takeRewards } from '#modules/ItemGain/testing'
import type { FuiList } from '#platform/ui/FuiList'
import { tagged } from '#platform/ui/text/Tagged'
import { addItem, amountHeld, give, updateUser } from '#server/belongings'
import type { GameEvent } from '#server/events'
import { onEvent as countForActivities, updateActivity } from '#server/handlers/activityHandler'
import { onEvent as countForTasks } from '#server/handlers/taskHandler'
import { recordsOf } from '#server/PlayerActivity'
import { roomForNewcomer } from '#server/residentRooms'
import { mailsOf } from '#server/social/mail'
import { rows } from '#server/tables'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { closeCenter, openCenter, openTab, showsFinger, tabsWithDots } from '#widgets/features/activity/testing'

process.env.TZ = 'America/New_York'

const DO_ACTIVITY = 'WispwoldArea.activityHandler.doActivity'
const HOUR = 3_600_000

let client: Awaited<ReturnType<typeof enterLobby>>
/** How far the test has moved the clocks of both sides. */
let skipped = 0

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'seasoned' } })
  const { options } = client.server.game
  const now = options.now
  options.now = () => now() + skipped
})
afterEach(() => {
  vi.restoreAllMocks()
  expect([client.serverLog, client.errors]).toEqual([[], []])
})
afterAll(() => client.close())

const record = (id: number) => recordsOf(client.player)[id]
const spyOnRooms = () => vi.spyOn(CreateRoomRule.inst, 'openRoomWin').mockImplementation(() => {})

/** Only for tasks and activities: other features would answer with popups of their own. */
async function emit(event: Omit<GameEvent, 'count'>): Promise<void> {
  for (const onEvent of [countForTasks, countForActivities]) onEvent(client.player, { count: 1, ...event } as GameEvent, client.server.game)
  await client.tester.wait(200)
}
const wins = (roleType: RoleType, more = {}) => emit({ type: 'finishCombat', mode: GameModeID.free, roleType, result: 1, ...more })

async function takes(button: string): Promise<string[]> {
  await client.tester.tap(button)
  return takeRewards(client.tester)
}

async function skipTo(time: string): Promise<void> {
  skipped += Date.parse(`${time}+08:00`) - client.server.game.now()
  ServerTime.instance.init(client.server.game.now())
  await client.tester.wait(1100)
}

describe('the activity center', () => {
  it('has dots where something waits', async () => {
    ModuleMgr.openModule(UIDefine.ActivityCenter, true, { gotoPage: UIDefine.OfficialAccount })
    await openCenter(client)
    expect(tabsWithDots()).toEqual(expect.arrayContaining([7, 6, 2, 3, 20, 35]))
    expect(tabsWithDots()).not.toContain(31)
  })

  it('daily tasks advance by what the player does, and their points open boxes', async () => {
    const { tester, player } = client
    await openTab(client, 7)
    expect(await takes('box1/btnBox')).toEqual(['铜钱福袋×1'])
    expect(tester.sees('btnOneKey')).toBe(false)
    await emit({ type: 'shopBuy' })
    await wins(RoleType.HUMAN, { openBoxCnt: 9 })
    await takes('btnOneKey')
    expect([player.userInfo.taskDaily.finish, tester.textOf('labAct')]).toEqual([[1, 101, 2, 3, 6, 102, 103], '80'])
    expect([tester.sees('$claimable'), showsFinger()]).toEqual([false, false])
  })

  it.each<[string, object, unknown[]]>([
    ['finishCombat', { roleType: 1, carryItemSubType: [7] }, [RoleType.HUMAN, 2]],
    ['finishCombat', { carryItemSubType: [7] }, [RoleType.GHOST, 2]],
    ['finishCombat', { modeBattleType: ['4_8'] }, [RoleType.HUMAN, 4, -1, -1, expect.objectContaining({ battleType: 8 })]],
    ['shopBFBuy', {}, [UIDefine.Store, true, { gotoPage: StorePage.BinFen }]],
    ['levelUpEquip', { subType: [4] }, [UIDefine.RoleEquip, true, { gotoRoleId: 301 }]],
    ['sendGift', {}, [UIDefine.Bag, true, { itemID: expect.any(Number) }]],
  ])('the go button of %s %j', (taskType, condition, call) => {
    const [rooms, modules] = [spyOnRooms(), vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})]
    goToTask(taskType, condition)
    expect([...rooms.mock.calls, ...modules.mock.calls]).toEqual([call])
  })

  it('calling tasks count only battles of their role; quests and goals of equipment pay', async () => {
    const { tester } = client
    await openTab(client, 6)
    expect(await takes('$claimable')).toEqual(['铜钱×400'])
    await wins(RoleType.HUMAN, { roleID: 102 })
    await wins(RoleType.HUMAN, { roleID: 101 })
    await tester.reads('用金铃完成3/5场对战')
    await openTab(client, 2)
    await tester.reads('赢下5场对战(5/5)')
    await tester.tap('quest0Com/btnReceive')
    await tester.reads('尚未达成领取条件')
    await takes('$claimable')
    await takes('$claimable')
    expect(record(2).cnts).toEqual([5, 100, 100, 100])
    await openTab(client, 20)
    await takes('taskList/$claimable')
    expect(record(20).finish.length).toBe(2)
  })

  it('a claim stands a refusal, a late answer with a second tap, and is never paid twice', async () => {
    const { tester, server, player } = client
    await openTab(client, 35)
    const { money } = player.userInfo
    server.game.faults.add({ at: DO_ACTIVITY, reply: { code: 1, errMsg: '服务器繁忙' } })
    await tester.tap('btnGet')
    await tester.reads('服务器繁忙')
    server.game.faults.add({ at: DO_ACTIVITY, delay: 1500 })
    const sent = vi.spyOn(ActivityHandler.instance, 'doActivity')
    await tester.tap('btnGet')
    await takes('btnGet')
    expect([sent.mock.calls.length, player.userInfo.money - money, showsFinger()]).toEqual([1, 2000, false])
    await closeCenter(client)
    await openTab(client, 11)
    expect(MVCMgr.activityProxy.getAllActivityInCenter().map(({ id }) => id)).not.toContain(35)
  })

  it('the skins tell what is missing, and come when nothing is', async () => {
    const { tester, player, server } = client
    const rooms = spyOnRooms()
    await openTab(client, 15)
    const change = async (id: number, winCnt: unknown) => {
      const before = record(id).winCnt
      server.game.push(player, 'msgActivityUpdate', { [id]: Object.assign(record(id), { winCnt }) })
      await tester.wait(200)
      return before
    }
    const won = await change(15, [0, 0])
    await tester.tap('btnGetReward')
    await tester.reads('您当前两个阵营的胜场都不符合要求哦')
    await change(15, won)
    await tester.tap('btnGetReward')
    await tester.reads('审判者阵营再获胜2场即可领取皮肤')
    await tester.tap('sureBtn')
    await tester.until(() => rooms.mock.calls.length > 0)
    expect(rooms.mock.calls).toEqual([[RoleType.GHOST, GameModeID.free]])
    await openTab(client, 12)
    const allWins = await change(12, 3)
    expect(showsFinger()).toBe(false)
    await tester.tap('btnGetReward')
    await tester.reads('您当前总胜场还差7场')
    await change(12, allWins)
    expect([tester.textOf('txtWinCnt'), showsFinger()]).toEqual(['10/10', true])
    const popups = vi.spyOn(MVCMgr.delayProxy, 'addDelayHandler').mockReturnValue(0)
    await tester.tap('btnGetReward')
    await tester.until(() => !tester.sees('btnGetReward') && popups.mock.calls.length > 0)
    await tester.wait(200)
    expect(player.userInfo.roleData[103].skins[10302].forever).toBe(1)
  })

  it('the new map opens by the clock of the servers', async () => {
    const { tester } = client
    const rooms = spyOnRooms()
    await openTab(client, 10)
    expect(await takes('btnBoxMan')).toEqual(['铜钱×1500'])
    await tester.reads('已领取')
    const args = ActivityConfig.inst.getTypeData(10)!.activityRuleArg
    args.openTime = [
      ['10:00', '12:00'],
      ['19:00', '22:00'],
    ]
    await tester.tap('btnEnterGhost')
    await tester.reads('活动时间为10:00～12:00和19:00～22:00')
    args.openTime[0] = ['12:00', '14:00']
    await tester.tap('btnEnterGhost')
    expect(rooms.mock.calls.map(([camp]) => camp)).toEqual([RoleType.GHOST])
  })

  it('the contest shows its rules once, the neighbours, and the final place after its end', async () => {
    const { tester } = client
    await openTab(client, 33)
    await tester.reads('4-10')
    await tester.tap('RuleUI/btnClose')
    await tester.until(() => !tester.sees('lstRule'))
    expect([tester.count('rankItem'), tester.textOf('comHuman/txtName') !== '', Number(tester.textOf('comHuman/txtNextBit'))]).toEqual([6, true, 1])
    await openTab(client, 34)
    expect([tester.textOf('txtToday'), tester.textOf('txtDescMoney'), tester.textOf('txtHour')]).toEqual(['23', '25', '24'])
    vi.spyOn(ServerTime.instance, 'getServerDate').mockReturnValue(new Date(2100, 0))
    Object.assign(client.player.part('rankedSeason', Object), { finalPlaces: { 16: 1, 17: 2 }, isPaid: true })
    await openTab(client, 33)
    await tester.until(() => tester.sees('comGhost/txtEndRank'))
    expect(['comHuman', 'comGhost'].map((side) => tester.textOf(`${side}/txtEndReward`))).toEqual(['1000', '700'])
    expect(tester.sees('lstRule')).toBe(false)
  })

  it('the countdown follows midnight and the end of the season, and its tasks need no arguments', async () => {
    const { tester } = client
    Reflect.set(ActivityConfig.inst.getTypeData(14)!, 'activityRuleArg', null)
    await openTab(client, 14)
    expect([tester.textOf('txtDaysLeft'), tester.sees('lstTask/title')]).toEqual(['4', true])
    await skipTo('2026-01-19T23:59:50')
    // One of the guest's titles has run out on the way.
    await tester.reads('称号灯会常客已失效')
    await tester.tap('sureBtn')
    await tester.reads('本赛季今天结束')
    await tester.wait(11_000)
    expect(tester.sees('txtDaysLeft')).toBe(false)
    // The tab stays, but none of its tasks counts now.
    await openTab(client, 14)
    expect(tester.sees('lstTask/title')).toBe(false)
  })

  it('the daily tasks have begun anew', async () => {
    const { tester, player } = client
    await openTab(client, 7)
    await tester.until(() => tester.textOf('labAct') === '0')
    expect(player.userInfo.taskDaily.finish).toEqual([])
  })
})

describe('the discount center', () => {
  it('sells packs up to their limit, in the currency that they name', async () => {
    const { tester, player, server } = client
    await openTab(client, 22)
    expect([0, 1, 2].map((i) => tester.textOf(`txtProp${i}`))).toEqual(['+4', '+20', '+4'])
    const page = ModuleMgr.getOpenedModule(UIDefine.Activity22)!.mainWin!
    const [upper, lower, container] = [page.getChildRecursive('part1'), page.getChildRecursive('part2'), page.parent!]
    container.height += 100
    page.doAdaptScreen()
    await tester.wait(100)
    expect([upper.y, lower.y + lower.height]).toEqual([0, container.height])
    upper.height -= 300
    container.height -= 100
    page.doAdaptScreen()
    await tester.wait(100)
    expect([upper.y, lower.y - upper.y - upper.height]).toEqual([110, 80])
    upper.height += 300
    await tester.tap('btnBuy1')
    await tester.reads('(内含：青玉*200、')
    await takes('sureBtn')
    await tester.tap('btnBuy1')
    expect([tester.sees('sureBtn'), record(22).buyLimit]).toEqual([false, { 4: { 1: 1 } }])

    await openTab(client, 25)
    expect(['txtYear', 'txtMonth', 'txtDay'].map((name) => tester.textOf(name))).toEqual(['2026', '4', '14'])
    expect(await takes('$claimable')).toEqual(['朱玉×60', '高级经验书×1'])
    const list = ModuleMgr.getOpenedModule(UIDefine.Activity25)!.mainWin!.getChildRecursive<FuiList>('lstTask')
    list.scrollToView(4)
    updateUser(player, { smoney: 119 }, server.game)
    await tester.wait(500)
    await tester.tap('btnBuy')
    await tester.reads('确定花费120青玉')
    await tester.tap('sureBtn')
    await tester.reads('青玉不足')
    await tester.tap('cancelBtn')
    expect(record(25).isBuy).toEqual({})
    updateUser(player, { smoney: 20_000 }, server.game)
  })

  it('a weekend gift becomes claimable when its Saturday begins', async () => {
    const { tester } = client
    await openTab(client, 19)
    await emit({ type: 'recharge', productID: 11, sellType: 1, count: 6 })
    expect(tester.sees('$claimable')).toBe(false)
    await skipTo('2026-01-23T23:59:58')
    await tester.wait(2000)
    expect(await takes('$claimable')).toEqual(['铜钱×1000'])
    ActivityHandler.instance.doActivity(19, 'getweekReward', { index: 2, idx: 1 })
    await tester.reads('尚未达成领取条件')
    await openTab(client, 24)
    expect([tester.textOf('txtRmb'), tester.textOf('txtEmoney')]).toEqual(['C6Y', '12'])
    // The bonus for the purchase still waits.
    expect(tabsWithDots()).toContain(19)
  })

  it('owning a role begins its tasks, whose points raise its level', async () => {
    const { tester, player, server } = client
    await openTab(client, 30)
    expect(tester.sees('$claimable')).toBe(false)
    const popups = vi.spyOn(MVCMgr.delayProxy, 'addDelayHandler').mockReturnValue(0)
    give(player, { roleList: [{ id: 111 }, { id: 112 }] }, server.game)
    await wins(RoleType.HUMAN, { roleID: 112 })
    popups.mockRestore()
    for (const level of ['1j', '2j']) {
      await tester.tap('$claimable')
      await tester.wait(2500)
      expect(tester.textOf('txtLevel')).toBe(level)
    }
    await tester.tap('btnHelp')
    await tester.tap('RuleUI/btnClose')
    await tester.until(() => !tester.sees('RuleUI'))
    ActivityHandler.instance.doActivity(30, 'getLevelReward', { level: 3 })
    await tester.reads('尚未达成领取条件')
    expect(await takes('level2')).toEqual(['高级经验书×1'])
    await openTab(client, 29)
    expect([await takes('btnTask1'), tester.textOf('txtTask3')]).toEqual([['青玉×200'], '30/300'])

    // More tasks than the page has room for, of which only the last is open.
    const args = ActivityConfig.inst.getTypeData(30)!.activityRuleArg
    const { tasks } = args
    args.tasks = Object.fromEntries([0, 0, 0, 0, 0, 9].map((num, id) => [id + 10, { name: '', taskType: '', num, bonusNum: 1 }]))
    await openTab(client, 30)
    const list = ModuleMgr.getOpenedModule(UIDefine.Activity30)!.mainWin!.getChildRecursive<FuiList>('lstTask')
    await tester.until(() => list.scrollPane!.posY > 0)
    args.tasks = tasks
  })

  it('an upgrade reaches its task, and the countdown runs on the true clock', async () => {
    const { tester, player, server } = client
    updateActivity(player, 18, { endTime: server.game.seconds + 100_000, tasks: { 2: { num: 1, finish: 0 } } }, server.game)
    await openTab(client, 18)
    await takes('$claimable')
    await emit({ type: 'levelUpEquip', oldLevel: 3, newLevel: 4 })
    expect(await takes('$claimable')).toEqual(['朱玉×40'])
    expect(Number.parseInt(tester.textOf('labTime')!, 10)).toBe(Math.floor((record(18).endTime * 1000 - server.game.now()) / HOUR))
  })

  it('dolls open for nothing, then for keys that are bought once a day', async () => {
    const { tester, player, server } = client
    player.userInfo.packData = player.userInfo.packData.filter(({ id }: { id: number }) => id !== ItemId.TAOWA_KEY)
    vi.spyOn(MVCMgr.itemProxy, 'getItemTotalAmount').mockReturnValue(0)
    vi.spyOn(Math, 'random').mockReturnValue(0.999)
    await openTab(client, 23)
    // A success may come without data.
    server.game.faults.add({ at: DO_ACTIVITY, reply: { code: 0 } })
    await tester.tap('btnOpen')
    await tester.until(() => tester.sees('comFace1'))
    await tester.until(() => !tester.sees('comFace1') && !tester.sees('comFace2'))
    // The second of two quick taps doesn't pay for the next doll, nor does one after a look at another page.
    addItem(player, ItemId.TAOWA_KEY, 1, server.game)
    server.game.faults.add({ at: DO_ACTIVITY, delay: 3000 })
    await tester.tap('btnOpen')
    await tester.tap('btnOpen')
    for (const tab of [44, 23]) await openTab(client, tab)
    await tester.tap('btnOpen')
    await tester.until(() => tester.sees('comFace1'))
    expect(await takeRewards(tester)).toEqual(['高级经验书×10'])
    await tester.until(() => tester.textOf('txtLian') === '10l')
    await tester.until(() => !tester.sees('comFace1') && !tester.sees('comFace2'))
    expect(amountHeld(player, ItemId.TAOWA_KEY)).toBe(1)
    expect(streakLine({ userName: '[b]灯', cnt: 11 })).toEqual(tagged`${'[b]灯'} 在套娃里幸运地开了[color=#ffffff]11次[/color]`)

    await tester.tap('btnOpen')
    await tester.tap('btnAdd')
    updateUser(player, { emoney: 70 }, server.game)
    await tester.wait(100)
    await tester.tap('btnAdd')
    await tester.reads('你当前的朱玉最多能购买2份')
    expect(await takes('btnOK')).toEqual(['套娃钥匙×2', '星币×20'])
    await tester.tap('btnGift')
    await tester.reads('每天只能购买1次礼包，今天已购买哦！')
    expect(player.userInfo.emoney).toBe(10)

    // A doll that opens by itself ends its entry among the popups.
    const open = (delayCookie: number) => ModuleMgr.openModule(UIDefine.Activity23, false, { type: 1, start: 0, end: 1, delayCookie })
    const cookie = MVCMgr.delayProxy.addDelayHandler(open)!
    await tester.until(() => tester.sees('comFace1'))
    await tester.until(() => !MVCMgr.delayProxy.hasCookie(cookie))
  })

  it('the draw holds its rewards back until the light stands, is skipped, or the page goes, and a double tap pays once', async () => {
    const { tester, player } = client
    await openTab(client, 44)
    const { smoney } = player.userInfo
    vi.spyOn(Math, 'random').mockReturnValue(0.1)
    await tester.tap('btnRun')
    await tester.tap('btnRun')
    await tester.wait(1500)
    expect([tester.sees('ItemGainUI'), smoney - player.userInfo.smoney]).toEqual([false, 50])
    expect(await takeRewards(tester)).toEqual(['铜钱×800'])
    await tester.tap('btnRun5')
    expect(await takes('btnPass')).toEqual(['铜钱×4000'])
    await tester.tap('btnRun5')
    await tester.until(() => tester.sees('btnPass'))
    await tester.tap('tab23')
    expect(await takeRewards(tester)).toEqual(['铜钱×4000'])
    expect(smoney - player.userInfo.smoney).toBe(510)
  })
})

it('every tab of both centers opens, also from the cache and after its disposal', async () => {
  for (const kind of [ActivityModuleType.ACTIVITY_CENTER, ActivityModuleType.DISCOUNT_CENTER]) {
    await closeCenter(client)
    await openCenter(client, kind)
    const [first, ...others] = MVCMgr.activityProxy.getAllActivityInCenter(kind).filter(({ moduleName }) => ModuleMgr.hasModule(moduleName))
    for (const { id } of others) for (const tab of [id, first.id, id]) await openTab(client, tab)
  }
})

it('an activity that is over gives nothing more, but a letter brings what was reached', async () => {
  const row = rows('activity').find(({ id }) => id === 11)!
  const { endTime } = row
  row.endTime = written.tilde(client.server.game.now() - 1000)
  ActivityHandler.instance.getReward(11)
  await client.tester.reads('活动已结束')
  row.endTime = endTime
  expect(mailsOf(client.player).at(-1)).toMatchObject({ title: '青铜贺礼的奖励', bonusInfo: { money: 3000 } })
})

it('who accepts an invitation after a tap on the button of the role task stays in that room', async () => {
  const { tester, server, player } = client
  const { game } = server
  vi.spyOn(MVCMgr.delayProxy, 'addDelayHandler').mockReturnValue(0)
  give(player, { roleList: [{ id: 112 }] }, game)
  await openTab(client, 29)
  const room = roomForNewcomer(player, game)!
  const choose = vi.spyOn(PlayerHandler.instance, 'setUseRole').mockImplementation(() => {})
  await tester.tap('btnTask2')
  void MatchHandler.instance.enterTeamRoom(room.roomID)
  await tester.until(() => tester.sees('exitBtn'))
  // Only now the server answers that he has the role.
  const answered = choose.mock.lastCall?.[2] as (code: number) => void
  answered(0)
  await tester.wait(5000)
  expect(game.rooms.of(player)?.roomID).toBe(room.roomID)
  await tester.tap('exitBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
})

it('a room of the gathering is entered by a tap', async () => {
  const { tester, server, player } = client
  await openTab(client, 36)
  await tester.tap('lstRoom/ItemCom')
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  expect(server.game.rooms.of(player)?.members.size).toBe(2)
})
