/** The buttons of pages and of the pass that lead to other features. */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { ActivityModuleType, GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { give } from '#server/belongings'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { PassCheckChallengeConfig } from '#tables/readers/PassCheckChallengeConfig'
import { PassCheckTaskConfig } from '#tables/readers/PassCheckTaskConfig'
import { openTab } from '#widgets/features/activity/testing'

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'seasoned' } })
  LocalStorageMgr.instance.setLocalStorage('activity33Rule', '3')
})
afterEach(() => expect([client.serverLog.splice(0), client.errors.splice(0)]).toEqual([[], []]))
afterAll(() => client.close())

/** Waits until the module is open, and closes it. */
async function visits(module: string): Promise<void> {
  const { tester } = client
  await tester.until(() => !!ModuleMgr.getOpenedModule(module)?.mainWin?.onStage)
  await tester.wait(500)
  ModuleMgr.disposeModule(module)
  await tester.wait(500)
}

it.each<[number, string, string]>([
  [20, '$goes', UIDefine.RoleEquip],
  [32, 'btnGo', UIDefine.RoleBook],
  [33, 'comFive', UIDefine.Rank],
  [33, 'comHuman/comHead', UIDefine.PersonalInfo],
  [10, 'btnSuggest', UIDefine.Feedback],
  [18, 'btnGo', UIDefine.RoleEquip],
  [24, 'btnPay', UIDefine.Store],
  [1, 'btnCharge', UIDefine.Store],
  [1, 'btnLook1', UIDefine.RoleBook],
  [45, 'btnGo', UIDefine.PassCheck],
])('%i: %s opens %s', async (id, button, module) => {
  await openTab(client, id)
  await client.tester.tap(button)
  await visits(module)
  if (ModuleMgr.moduleIsOpen(UIDefine.RoleStory)) await visits(UIDefine.RoleStory)
})

it.each([
  [18, 'btnVideo'],
  [21, 'btnVideo1'],
  [21, 'btnVideo2'],
  [21, 'btnVideo3'],
  [25, 'btnVideo1'],
  [25, 'btnVideo2'],
  [29, 'btnVideo'],
  [30, 'btnVideo'],
])('%i: %s shows a skill that its role has', async (id, button) => {
  await openTab(client, id)
  await client.tester.tap(button)
  await client.tester.until(() => !!client.tester.textOf('txtSkillDesc'))
  await visits(UIDefine.RoleSkillVideo)
})

it.each([
  [29, '锁匠的女儿', 'canleBtn'],
  [30, '选择优惠券', 'btnCancel'],
])('%i: its role can be bought', async (id, words, cancel) => {
  const { tester } = client
  await openTab(client, id)
  await tester.tap('btnBuy/title')
  await tester.reads(words)
  await tester.tap(cancel)
})

it.each([
  [23, 'btnOpen'],
  [29, 'btnBuy'],
])('%i: %s tells that the activity has ended meanwhile', async (id, button) => {
  const { tester } = client
  await openTab(client, id)
  const ended = vi.spyOn(ActivityConfig.inst.getTypeData(id)!, 'isExpired', 'get').mockReturnValue(true)
  await tester.tap(button)
  await tester.reads('活动已结束')
  if (tester.sees('sureBtn')) await tester.tap('sureBtn')
  await tester.wait(1000)
  ended.mockRestore()
})

it('the popup of the sprint leads to its page, which is the same module', async () => {
  const { tester } = client
  ModuleMgr.closeModule(UIDefine.ActivityCenter)
  await tester.wait(500)
  ActivityMgr.openActivity(14, { moduleType: ActivityModuleType.STANDALONE })
  await tester.tap('btnDetail')
  await tester.wait(2000)
  expect([tester.sees('activityContainer/lstTask'), tester.sees('btnDetail')]).toEqual([true, false])
})

it('the tasks of the pass lead to modules that open with what their rows give them', async () => {
  const rules = [...PassCheckTaskConfig.inst.dicList, ...PassCheckChallengeConfig.inst.dicList].map(({ rule }) => rule)
  for (const rule of rules.filter((one) => one?.notifyName)) {
    RecommendRuleParser.parseRule(rule)
    await visits(rule.notifyName)
  }
})

it('29: who owns the role is led into a room with it', async () => {
  const { tester, server, player } = client
  const popups = vi.spyOn(MVCMgr.delayProxy, 'addDelayHandler').mockReturnValue(0)
  give(player, { roleList: [{ id: 111 }, { id: 112 }] }, server.game)
  await tester.wait(200)
  popups.mockRestore()
  await openTab(client, 29)
  await tester.tap('btnTask2')
  expect(await entersRoom()).toMatchObject({ roleID: 112, skinID: 11201 })
})

/** Gives the player's seat, which he then leaves. */
async function entersRoom(): Promise<object> {
  const { tester, server, player } = client
  await tester.until(() => !!ModuleMgr.getOpenedModule(UIDefine.RoomModule)?.mainWin?.isTop)
  const room = server.game.rooms.of(player)!
  const seat = { ...room.members.get(player), mode: MVCMgr.roomProxy.mode }
  // A room that has just opened ignores a quick tap.
  await tester.wait(500)
  await tester.tap('exitBtn')
  await tester.wait(500)
  if (tester.sees('sureBtn')) await tester.tap('sureBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  await tester.wait(1500)
  return seat
}

it.each([
  [34, 'btnGo', GameModeID.free, RoleType.HUMAN],
  [33, 'comGhost/btnGo', GameModeID.match5v1, RoleType.GHOST],
  [10, 'btnEnterMan', GameModeID.free, RoleType.HUMAN],
  [36, 'btnQuick', GameModeID.free, RoleType.HUMAN],
])('%i: %s leads into a room', async (id, button, mode, camp) => {
  await openTab(client, id)
  await client.tester.tap(button)
  expect(await entersRoom()).toMatchObject({ mode, camp })
})

it('30: who owns the role is led to the gym', async () => {
  await openTab(client, 30)
  await client.tester.tap('lstTask/$goes')
  await visits(UIDefine.TrainingGym)
})
