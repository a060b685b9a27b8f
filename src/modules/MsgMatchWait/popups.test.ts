import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import { moduleCodes } from '#app/client'
import { enterLobby } from '#app/testing'
import { GameModeID, SelectModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { assets } from '#platform/engine/assets/assets'

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby()
})

afterEach(() => {
  vi.restoreAllMocks()
  expect([client.errors, client.serverLog]).toEqual([[], []])
})

it('shows more expected time than has passed, and starts again with each push', async () => {
  const { tester, server, player } = client
  const times = () => [tester.textOf('waitTime'), tester.textOf('wantTime')]
  vi.spyOn(Math, 'random').mockReturnValue(0)
  server.game.push(player, 'MSG_MATCH_WAIT', {})
  await tester.reads('00:30')
  await tester.wait(31_000)
  expect(times()).toEqual([expect.stringMatching(/00:3[01]/), '01:00'])
  server.game.push(player, 'MSG_MATCH_WAIT', {})
  await tester.until(() => times().join() === '00:00,00:30')
  server.game.push(player, 'MSG_CANCEL_MATCH_WAIT', {})
  await tester.until(() => !tester.sees('waitTime'))
})

it('does not open after a reconnect, when nobody waits any more', async () => {
  const { tester, server, player } = client
  const { load } = moduleCodes.find(({ id }) => id === UIDefine.MsgMatchWait)!
  let arrive = () => {}
  const slowly = new Promise<void>((done) => (arrive = done))
  ModuleMgr.disposeModule(UIDefine.MsgMatchWait)
  assets.registerCode(UIDefine.MsgMatchWait, () => slowly.then(load))
  const reconnected = vi.fn()
  MVCMgr.facade.subscribe(MainNotes.CLIENT_POMELO_RECONET_SUCCESS, { context: reconnected, notify: reconnected })
  server.game.push(player, 'MSG_MATCH_WAIT', {})
  await tester.until(() => ModuleMgr.moduleIsOpening(UIDefine.MsgMatchWait))
  server.game.drop(player)
  await tester.until(() => reconnected.mock.calls.length > 0)
  arrive()
  await tester.wait(1000)
  const isThere = tester.sees('waitTime')
  ModuleMgr.disposeModule(UIDefine.MsgMatchWait)
  expect(isThere).toBe(false)
})

it('blocks taps on other screens while the player waits', async () => {
  const { tester, server, player } = client
  server.game.push(player, 'MSG_MATCH_WAIT', {})
  await tester.reads('00:00')
  ModuleMgr.openModule(UIDefine.SelectMode)
  await tester.until(() => tester.sees('modeList'))
  await tester.tap('btnClose')
  await tester.wait(1000)
  expect(tester.sees('modeList')).toBe(true)
  server.game.push(player, 'MSG_CANCEL_MATCH_WAIT', {})
  await tester.until(() => !tester.sees('waitTime'))
  await tester.tap('btnClose')
  await tester.until(() => !tester.sees('modeList'))
})

it.each([
  [undefined, '自定义房间', 'btnClose', []],
  [GameModeID.match5v1, '段位赛', 'bg', []],
  [GameModeID.battleground, '菁英选拔', 'btnGoto', [SelectModeID.battlegroundHuman]],
])('announces mode %s as %s, and %s releases the popup queue', async (modeID, name, button, entries) => {
  const released = vi.spyOn(MVCMgr.delayProxy, 'delDelayNotice').mockReturnValue(true)
  ModuleMgr.openModule(UIDefine.CustomActiavtion, true, { modeID, delayCookie: 77 })
  await client.tester.until(() => client.tester.sees('btnGoto') && client.tester.words().includes(name))
  const opened = vi.spyOn(ModuleMgr, 'openModule')
  await client.tester.tap(button)
  await client.tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.CustomActiavtion))
  expect(released).toHaveBeenCalledWith(77)
  expect(opened.mock.calls).toMatchObject(entries.map((selectModeId) => [UIDefine.SelectMode, false, { selectModeId }]))
})
