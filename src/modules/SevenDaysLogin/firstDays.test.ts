/** Tests the features of the first days, with a guest who has just finished the tutorials. */

import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { readWords } from '#app/tour/readScreen'
import { ByteTool } from '#common/ByteTool'
import { ChannelFun } from '#common/ChannelFun'
import { ActivityId, FRIENDINDEX, GameModeID, RoleType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { MainNotes } from '#common/define/MainNotes'
import { BattleResult } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { AutoPopUpWinMgr } from '#models/AutoPopUpWinMgr'
import { GameRuleWindow } from '#modules/GameRuleModule/unopened/GameRuleWindow'
import { takeRewards } from '#modules/ItemGain/testing'
import { NewPlayerTaskItemBox } from '#modules/NewPlayerTask/unopened/NewPlayerTaskItemBox'
import type { RewardGuideItem } from '#modules/RewardGuide/RewardGuideItem'
import { isAccepted } from '#net/reply'
import type { Notification } from '#platform/notify/Notification'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { countForNewPlayer } from '#server/activities/newPlayerTasks'
import type { Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import { modeRecord } from '#server/guestKinds'
import { updateActivity } from '#server/handlers/activityHandler'
import { recordsOf } from '#server/PlayerActivity'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { openCenter, openTab, tabsWithDots } from '#widgets/features/activity/testing'
import { holder, itemInfo } from '#widgets/testing'

/**
 * The tests share this client and its guest, and run in order. What one of them writes to the
 * record is still there for the next.
 */
let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby()
  await client.tester.wait(1000)
})

afterEach(async () => {
  ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
  await client.tester.wait(2100)
  // splice(0) empties both lists while reading them, so an error counts against the test in which
  // it came up and not against the one after it.
  expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []])
})

afterAll(() => client.close())

const closed = (id: string) => client.tester.until(() => !ModuleMgr.moduleIsOpen(id))
/**
 * The next call of the route is answered with code 1 and this message, which the tests then wait
 * for on the screen. The call after that gets through.
 */
const refuseOnce = (route: string) => client.server.game.faults.add({ at: `WispwoldArea.${route}`, reply: { code: 1, errMsg: '稍后再试' } })

async function change(fields: Body): Promise<void> {
  // Writes to the server's record, not to the client's. The wait gives the client time to hear of
  // it before a test goes on.
  updateUser(client.player, fields, client.server.game)
  await client.tester.wait(200)
}

/** A new role is shown on a card, and not in the list of rewards. */
async function passRoleCard(): Promise<void> {
  const { tester, ports } = client
  await tester.until(() => tester.sees('skinCom'))
  await tester.wait(3000)
  ports.input.tap(8, 360)
  await tester.until(() => !tester.sees('skinCom'))
}

it('shows no popups to a normal guest; a new one sees the first reward and the popup about tomorrow, once', async () => {
  const { tester, player } = client
  expect([UIDefine.SevenDaysLogin, UIDefine.LandingTomorrow, UIDefine.Trailer].filter(ModuleMgr.moduleIsOpen)).toEqual([])
  // With sevenDaysFlag at 0 no day counts as claimed, so the guest has the first reward before him
  // again.
  await change({ sevenDaysFlag: 0, frontIndex: '' })
  AutoPopUpWinMgr.getInstance().showActivityTipQueue(true)
  // Day 2 lies beyond the guest's login days, so the tap ends in a toast and the window with the
  // choice stays closed.
  await tester.tap('day2Select')
  await tester.reads('还没到领取时间呢')
  // A reward is still unclaimed, so closing asks first. Cancelling keeps the window open, and day
  // 1 can be tapped below.
  await tester.tap('uiCom/btnClose')
  await tester.tap('cancelBtn')
  await tester.until(() => !tester.sees('cancelBtn'))
  await tester.tap('day1')
  expect(await takeRewards(tester)).toEqual(['铜钱×1000'])
  // Nothing is left to claim today, so this time the window closes without a question and the
  // popup about tomorrow follows.
  await tester.tap('uiCom/btnClose')
  await tester.tap('btnGhost')
  await tester.reads('残灯:1/3')
  // The popup leaves its mark in the server's record, which is how it comes just once. The bit's
  // number is one above the index.
  expect(ByteTool.getBytesBit(player.userInfo.frontIndex, FrontIndexDefine.landingTomorrowRule + 1)).toBe(1)
})

it('the choice on day 2 decides the reward of day 3; the days have to be claimed in order', async () => {
  const { tester, player } = client
  // The role has to be absent before the claim, or the check of roleData below could pass without
  // the claim having given anything.
  delete player.userInfo.roleData[102]
  await change({ totalLoginDay: 2 })
  ModuleMgr.openModule(UIDefine.SevenDaysLogin)
  await tester.tap('day2Select')
  await tester.tap('btnGetJianying')
  await passRoleCard()
  expect([player.userInfo.sevenDaysGet, player.userInfo.roleData[102]?.day]).toEqual([1, -1])
  await change({ totalLoginDay: 4 })
  const day3 = ModuleMgr.getOpenedModule(UIDefine.SevenDaysLogin)!.relatedViews[0].getChildRecursive<FuiComponent>('day3')
  // With sevenDaysGet at 1 the tile takes the reversed item of its row, so this name follows from
  // the choice made above. The cell is a direct child of the tile, as showItem makes it where the
  // package has no box for it.
  expect(day3.children.find((child) => child instanceof ItemBaseBox)?.itemTypeData?.name).toBe('残灯')
  // Four login days make both day 3 and day 4 reachable, but day 3 is due. The toast therefore
  // names day 3 and nothing is claimed.
  await tester.tap('day4')
  await tester.reads('请先领取第3天的奖励')
  // claim() turns the tile's touch off until the answer comes. The second tap on day 3 shows that
  // a refusal turns it on again.
  refuseOnce('sevenDaysLoginHandler.getReward')
  await tester.tap('day3')
  await tester.reads('稍后再试')
  await tester.tap('day3')
  // One bit for each day, with day 1 as the lowest: 0b111 stands for days 1, 2 and 3. The bit of
  // day 1 comes from the test before.
  await tester.until(() => player.userInfo.sevenDaysFlag === 0b111)
  // 2 ** 8 - 1 is 255, the lowest eight bits, so days 1 to 8 are claimed. The open window has to
  // notice this and close by itself, and the icon goes too.
  await change({ sevenDaysFlag: 2 ** 8 - 1, totalLoginDay: 8 })
  await closed(UIDefine.SevenDaysLogin)
  expect(tester.sees('SevenDaysLoginIconMediator')).toBe(false)
})

it('the tasks of the first day give a role; later days are locked', async () => {
  const { tester, player } = client
  // Replaces the getter on the client's user object, so the client believes in day 2 while the
  // server's record keeps its own count.
  const today = vi.spyOn(GlobalValue.userInfo, 'loginDay', 'get').mockReturnValue(2)
  await change({ campMaxRoleLevel: { [RoleType.GHOST]: 2 } })
  await openTab(client, 5)
  // The role of the first day can still be claimed on later days.
  expect([tester.words().includes('一名审判者达到2级'), tester.sees('dayList'), tester.sees('firstDayTask/btnGet')]).toEqual([true, true, true])
  // The centre is closed before the real day comes back, so that the next openTab builds the page
  // from the real day.
  ModuleMgr.closeModule(UIDefine.ActivityCenter)
  await closed(UIDefine.ActivityCenter)
  today.mockRestore()
  await change({ followNum: 1 })
  await openTab(client, 5)
  expect(tester.textOf('firstDayTask/txtProgress')).toBe('1/3')
  await tester.tap('$claimable')
  expect(await takeRewards(tester)).toEqual(['铜钱×300'])
  // Asks for the day's bonus directly, without the button. One task of three is done, so the
  // answer is 1, the code of a refusal.
  expect(await ActivityHandler.instance.doActivity(5, 'dayBonus')).toBe(1)
  // These two fields finish the other two tasks. The role needs the tasks to be done, not their
  // own rewards to be claimed: btnOneKey collects those afterwards.
  await change({ modeData: { [GameModeID.free]: modeRecord(3, 0) }, townWiki: { flag: 0, index: 2 } })
  await tester.tap('firstDayTask/btnGet')
  await passRoleCard()
  await tester.tap('dayList/BtnDay')
  await tester.reads('暂未开启任务')
  await tester.tap('btnOneKey')
  expect(await takeRewards(tester)).toEqual(expect.arrayContaining(['铜钱×300', '青玉×20']))
  expect([recordsOf(player)[5].finish, player.userInfo.roleData[109].day]).toEqual([{ 1: 1, 2: 1, 3: 1 }, -1])
  // Task 4 is not one of the first day's three, and the server refuses it even when the request
  // goes past the page.
  expect(await ActivityHandler.instance.getReward(5, { id: 4 })).toBe(1)
})

it('the popup about the roles’ stories closes together with its page; a new reward has a dot until its day was looked at', async () => {
  const { tester, player, server } = client
  const today = vi.spyOn(GlobalValue.userInfo, 'loginDay', 'get').mockReturnValue(3)
  await openTab(client, 5)
  const page = ModuleMgr.getOpenedModule(UIDefine.NewPlayerTask)!.mainWin!
  // Gives a row a name by which the tester can tap it. Index 2 is the third row. A page that was
  // built anew has new rows, so the name has to be given again.
  const nameIt = (list: string, index: number, name: string) => Object.assign(page.getChildRecursive<FuiList>(list).children[index], { name })
  nameIt('dayList', 2, 'day3')
  await tester.tap('day3')
  nameIt('taskList', 1, 'aboutStories')
  await tester.tap('aboutStories/btnCom')
  await tester.until(() => tester.sees('StoryGuideWin'))
  // The popup was opened from the page but is not closed here by itself. It has to go when the
  // centre goes.
  ModuleMgr.closeModule(UIDefine.ActivityCenter)
  await tester.wait(500)
  expect(tester.sees('StoryGuideWin')).toBe(false)

  // A day's dot goes when the day was looked at. The tab's dot goes with the last of them.
  countForNewPlayer('EVENT_GET_ROLE_STORY_AWARD', player, server.game)
  // The dot is checked from another tab, before the page of tab 5 is opened and a day on it is
  // looked at.
  await openTab(client, 36)
  expect(tabsWithDots()).toContain(5)
  await openTab(client, 5)
  // Cuts each day's line down to its marks in the order in which they stand. A line with a dot and
  // the number 3 becomes "dot 3", and an open day starts with "[on]".
  const days = () =>
    readWords()
      .get('ActivityCenter/ActivityCenterMainWindow')!
      .filter((line) => line.includes('第'))
      .map((line) => line.match(/\[on\]|\d|confirm|dot/g)?.join(' '))
  // The page opens on day 2, so day 3 keeps its dot until it is tapped. The tap moves "[on]" and
  // leaves the mark of day 1 as it was.
  expect(days()).toEqual(['confirm 1', '[on] 2', 'dot 3'])
  nameIt('dayList', 2, 'day3')
  await tester.tap('day3')
  expect(days()).toEqual(['confirm 1', '2', '[on] 3'])
  await openTab(client, 36)
  expect(tabsWithDots()).not.toContain(5)
  today.mockRestore()
})

it('the reward guide lists claimable rewards first and gives each once; the trailer names its day and can be quiet for today', async () => {
  const { tester, player } = client
  // 12 games are enough for reward 3 but not for the one that needs 20. This gives the list both a
  // claimable row and one with progress.
  await change({ modeData: { [GameModeID.free]: { ...modeRecord(0, 0), completeGameCnt: 12 } } })
  await tester.tap('RewardGuideIconMediator')
  await tester.reads('完成自由赛12/20场')
  // A function, because the claim changes the order of the rows and the list has to be read again.
  const rows = () => ModuleMgr.getOpenedModule(UIDefine.RewardGuide)!.mainWin!.getChildRecursive<FuiList>('lstItem').children as RewardGuideItem[]
  expect(rows()[0].typeData.id).toBe(3)
  await tester.tap('btnGet')
  await passRoleCard()
  await takeRewards(tester)
  expect([player.userInfo.rewardGuide, rows()[0].typeData.id]).toEqual([{ finish: { 3: 1 } }, 2])
  // Reward 3 is already in "finish", so a second request for it must not be accepted.
  expect(await isAccepted((answered) => PlayerHandler.instance.rewardGuideHandle(3, answered))).toBe(false)

  // The sample announces no role now.
  recordsOf(player)[ActivityId.Trailer] = {}
  updateActivity(player, ActivityId.Trailer, { startTime: client.server.game.seconds }, client.server.game)
  ModuleMgr.openModule(UIDefine.Trailer)
  await tester.until(() => tester.sees('btnNoShow'))
  // The announced day is 3 days after the start. The 8 extra hours shift the time to UTC+8, so
  // that the UTC getters give the date there whatever the machine's time zone is. getUTCMonth
  // counts from 0, hence the + 1 below.
  const announced = new Date(client.server.game.now() + (3 * 24 + 8) * 3_600_000)
  expect([tester.textOf('monthTxt'), tester.textOf('dayTxt')]).toEqual([String(announced.getUTCMonth() + 1), String(announced.getUTCDate())])
  await tester.tap('btnNoShow')
  await tester.tap('ui/btnClose')
  await tester.until(() => !GlobalDefine.getFrontDayFlag(FrontIndexDefine.trailerIndex))
})

it('after the first win of the day the player can send one gift and open one', async () => {
  const { tester, player, server } = client
  // The next sender hides his details.
  server.game.findPlayer('9002')!.userInfo.friendIndex = 1 << (FRIENDINDEX.FORBIDDETAIL - 1)
  await tester.tap('FirstWinIconMediator')
  await tester.reads('收到了')
  await tester.tap('btnSend')
  await tester.reads('今天还没有获胜')
  await tester.tap('btnBack2')
  await tester.tap('btnChange')
  await tester.reads('更换对象成功')
  await tester.wait(500)
  await tester.tap('btnChange')
  await tester.wait(200)
  expect([tester.textOf('labTotalGameCnt'), tester.sees('sureBtn')]).toEqual(['未公开', false])
  // Reports a won battle to the server's game without playing one. The same send button that was
  // refused above now leads on.
  server.game.emit(player, { type: 'finishCombat', count: 1, result: BattleResult.WON })
  await tester.wait(200)
  await tester.tap('btnGift')
  await tester.tap('btnSendNow')
  await tester.until(() => tester.sees('lstGift'))
  await tester.tap('btnSend')
  await tester.reads('你还没选择要送的礼物哦')
  await tester.tap('lstGift/GiftItem')
  // The first try to open the gift meets this refusal and shows its toast. The next try gets
  // through, but its answer is dropped.
  refuseOnce('everydayFirstWinHandler.getReward')
  // The answers are lost with the connection, and the record that comes with the next one says what has happened.
  for (const step of ['sendGift', 'getReward']) server.game.faults.add({ at: `WispwoldArea.everydayFirstWinHandler.${step}`, drop: true })
  await tester.tap('btnSend')
  await tester.reads('礼物已送出')
  expect(tester.words()).not.toContain('正在确认')
  await tester.wait(3000)
  await tester.tap('sureBtn')
  await tester.reads('稍后再试')
  expect(tester.sees('btnGiftOpen')).toBe(false)
  // Read before the gift is opened, so that the comparison below shows an increase of exactly 1
  // although the answer was lost.
  const { itemID, userID } = player.userInfo.dayFirstWin.giftInfo
  const before = MVCMgr.itemProxy.getItemTotalAmount(itemID)
  await tester.tap('btnGift')
  // The sender stays the same while the gift opens.
  await tester.tap('btnChange')
  await tester.tap('btnFollow')
  await tester.reads('已向对方发消息答谢')
  expect([userID, MVCMgr.friendProxy.isInFollow(userID), MVCMgr.itemProxy.getItemTotalAmount(itemID) - before]).toEqual(['9002', true, 1])
  // The sender's answer lies over the button for another one until it goes.
  await tester.until(() => tester.sees('ChatHintCom'))
  await tester.until(() => !tester.sees('ChatHintCom'))

  // A player who is still there after midnight gets the next day's stranger, and can win and send again.
  const { now } = server.game.options
  // The old clock is kept in "now" and called from the new one, so time goes on running, one day
  // later. Calling options.now in here instead would never end.
  server.game.options.now = () => now() + 24 * 3_600_000
  await tester.tap('btnChange')
  await tester.reads('更换对象成功')
  await tester.wait(200)
  await tester.tap('btnSend')
  await tester.reads('今天还没有获胜')
  expect(player.userInfo.dayFirstWin.giftInfo.userID).not.toBe(userID)
})

it('binding a phone number gives a reward once', async () => {
  const { tester } = client
  // The first argument of the answer is a code: 1 is a failure and leaves the bind button in
  // place, 0 further down is success.
  const bindPhone = vi.fn<NonNullable<typeof ChannelFun.bindPhone>>((answer) => answer(1, ''))
  Object.assign(ChannelFun, { bindPhone, hasBindPhone: (answer: (isBound: boolean) => void) => answer(false) })
  await openCenter(client)
  await tester.tap('btnBindPhone')
  await tester.tap('btnBind')
  expect(tester.sees('btnBind')).toBe(true)
  bindPhone.mockImplementation((answer) => answer(0, ''))
  await tester.tap('btnBind')
  await tester.tap('btnGet')
  expect(await takeRewards(tester)).toEqual(['青玉×50'])
  expect([tester.sees('btnBindPhone'), ModuleMgr.moduleIsOpen(UIDefine.BindPhone)]).toEqual([false, false])
})

it('the rules of a camp have their own page, and a tap closes them', async () => {
  const { tester } = client
  for (const [roleType, camp] of [
    [RoleType.HUMAN, '五行者的规则'],
    [RoleType.GHOST, '审判者的规则'],
  ] as const) {
    ModuleMgr.openModule(UIDefine.GameRuleModule, false)
    await tester.reads('对局规则')
    const module = ModuleMgr.getOpenedModule(UIDefine.GameRuleModule)!
    // The main window is hidden and the camp's rules open as a second window of the same module.
    // Closing that one has to close the whole module, although the main window was never closed.
    module.mainWin!.hide()
    module.openModuleWindow(GameRuleWindow, 'CampRule', { startArgs: [{ showBg: 1, roleType }] })
    await tester.reads(camp)
    expect([tester.words().includes('对局规则'), tester.sees('bgImg')]).toEqual([false, false])
    await tester.tap(roleType === RoleType.HUMAN ? 'humanCom/closeBtn' : 'btnKnow')
    await closed(UIDefine.GameRuleModule)
  }
})

it('a reward’s cell tells its amount above 1, and can be emptied', async () => {
  // The cell below is created from the package of this tab's page, so the tab is opened first.
  await openTab(client, 5)
  const cell = holder().addChild(FuiPackage.create(UIDefine.NewPlayerTask, 'ItemBox', NewPlayerTaskItemBox)!)
  // One cell takes the three rewards in turn, so each step also has to clear what the last one
  // left: 20 gives "X20", 1 gives no text, and null hides the item as well.
  const texts = [itemInfo(1, { amount: 20 }), itemInfo(1), null].map((reward) => {
    cell.setData(reward)
    return [cell.getChild('txtNum').text, !!cell.getChild<FuiComponent>('box').children[0]?.visible]
  })
  expect(texts).toEqual([
    ['X20', true],
    ['', true],
    ['', false],
  ])
  // The test put the cell into a holder of its own, so it also has to dispose of that.
  cell.parent!.dispose()
})

it("the tutorial's hand stays at its reward until that is claimed", async () => {
  const { tester } = client
  // Tab 3 stays closed until the task, the spy and the subscriber are in place, because its page
  // asks for the guide when it is drawn.
  await openTab(client, UIDefine.OfficialAccount)
  await change({ modeData: { [GameModeID.free]: { ...modeRecord(0, 0), completeGameCnt: 12 } } })
  const [task] = Activity3Config.inst.getTaskList()
  task.arg = { needGuide: 1 }
  const isNew = vi.spyOn(GlobalValue.userInfo, 'isNewPlayer').mockReturnValue(true)
  const layer = MyLayerMgr.instance.gameMessageLayer
  // Plays the part of the tutorial: it takes the button out of the notification and puts it on the
  // message layer. That is why the finger is looked for under this layer.
  const step = { notify: ({ body }: Notification) => void layer.addChild(body.ui.btnGet) }
  MVCMgr.facade.subscribe(MainNotes.GUIDE_GET_MODULE_UI, { context: step, ...step })
  const isPointing = () => !!findSight(sightsUnder(layer.node), 'FingerTip')
  await openTab(client, 3)
  await tester.until(isPointing)
  // On a slow line the record comes only now, and the page is drawn anew.
  ActivityHandler.instance.setCommIndex(3, 9)
  await tester.wait(300)
  expect(isPointing()).toBe(true)
  // Claims without a tap on the button, so it is the claimed reward that removes the hand and not
  // the touch.
  ActivityHandler.instance.getReward(3, { flag: task.id })
  await tester.until(() => !isPointing())
  // The subscriber is found again by its context, so this has to be the same object as in
  // subscribe.
  MVCMgr.facade.unsubscribe(MainNotes.GUIDE_GET_MODULE_UI, step)
  isNew.mockRestore()
})
