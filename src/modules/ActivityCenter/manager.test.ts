/** The manager meets every notice at his login, and alone has the New Year center. */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { DebugValue } from '#common/DebugValue'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { updateActivity } from '#server/handlers/activityHandler'
import { recordsOf } from '#server/PlayerActivity'
import { closeCenter, openTab } from '#widgets/features/activity/testing'

const OWN: string[] = [UIDefine.Activity38, UIDefine.Activity39, UIDefine.Activity14, UIDefine.Activity35, UIDefine.Activity11]

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby({
    server: { guest: 'manager' },
    isGreeted: true,
    // Drops the push about the season's reset, whose message would cover the lobby.
    prepare({ game }) {
      const push = game.push.bind(game)
      game.push = (player, name, ...rest) => (name === 'MsgResetDan' ? undefined : push(player, name, ...rest))
    },
  })
  // It lies over tabs of the center.
  DebugValue.debugBarUI!.setVisible(false)
})
afterEach(() => expect([client.serverLog, client.errors]).toEqual([[], []]))
afterAll(() => client.close())

/** Closes queued popups until that one has its turn, which it should have alone. */
async function meets(popup: string): Promise<void> {
  await client.tester.until(() => {
    for (const id of Object.values(UIDefine)) {
      if (typeof id !== 'string' || id === UIDefine.HudMain || OWN.includes(id)) continue
      // The next unlock is announced when the lobby is on top again, so another window has to cover it first.
      const other = ModuleMgr.getOpenedModule(id)
      if (other?.delayCookie !== undefined && other.mainWin?.isTop) ModuleMgr.closeModule(id)
    }
    return !!ModuleMgr.getOpenedModule(popup)?.mainWin?.isShowing
  })
  await client.tester.wait(400)
  expect(OWN.filter((id) => ModuleMgr.moduleIsOpen(id))).toEqual([popup])
}

it('the notices come one at a time, and each can be sent away', async () => {
  const { tester, player } = client
  await meets(UIDefine.Activity38)
  await tester.tap('btnSelect')
  await tester.until(() => GlobalDefine.getFrontDayFlag(FrontIndexDefine.activity38index))
  await tester.tap('btnClose')
  await meets(UIDefine.Activity39)
  await tester.tap('btnClose')
  await meets(UIDefine.Activity14)
  await tester.tap('cboxDontShow')
  await tester.tap('btnClose')
  await meets(UIDefine.Activity35)
  await tester.tap('btnGet')
  expect(await takeRewards(tester)).toContain('铜钱×2000')
  expect(recordsOf(player)[14].flag).toBe(2)
  await meets(UIDefine.Activity11)
  await tester.tap('btnGet')
  await takeRewards(tester)
  await tester.wait(1000)
})

it("the testers' reward never counts below no days, and is taken once", async () => {
  const { tester, player, server } = client
  const time = server.game.seconds
  for (const [left, shown, answer] of [
    [-10, '0', '尚未达成领取条件'],
    [129_600, '1', '获得'],
  ] as const) {
    updateActivity(player, 28, { time: time + left }, server.game)
    await tester.wait(100)
    ModuleMgr.openModule(UIDefine.Activity28)
    await tester.tap('btnGet')
    expect(tester.textOf('txtDay')).toBe(shown)
    if (left < 0) await tester.reads(answer)
  }
  expect(await takeRewards(tester)).toContain('改名卡×1')
  expect(ModuleMgr.moduleIsOpen(UIDefine.Activity28)).toBe(false)
})

it('the New Year center gives its red packet, the gifts of both test phases, and the choice of a skin', async () => {
  const { tester, player, server } = client
  await openTab(client, 43)
  await tester.tap('btnGetRed')
  expect(await takeRewards(tester)).toEqual(['铜钱×1888', '青玉×88'])
  await tester.tap('btnReset')
  await tester.until(() => tester.sees('btnGetRed'))

  await openTab(client, 8)
  for (const first of ['铜钱×1000', '铜钱×600', '铜钱×600']) {
    await tester.tap('btnGet')
    expect((await takeRewards(tester))[0]).toBe(first)
  }
  await tester.reads('明天再来')

  await openTab(client, 9)
  await tester.tap('btnCopy')
  await tester.reads('QQ群号已复制')
  updateActivity(player, 8, { 1: {}, 2: {}, 3: { reach: 1 } }, server.game)
  await tester.until(() => !!MVCMgr.activityProxy.getActivityData(8)?.activityData[3])
  await openTab(client, 8)
  await tester.tap('btnPhase2')
  await tester.reads('确定要选择祁翔·灵能特工皮肤')
  await tester.tap('sureBtn')
  await tester.reads('已选择')
  expect(recordsOf(player)[8][3].selectID).toBe(2)
  await closeCenter(client)
})
