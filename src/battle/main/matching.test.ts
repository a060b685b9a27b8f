/** From the room's start button on, a cut connection still leads into the battle. */
import { beforeAll, expect, it, onTestFinished, vi } from 'vitest'
import type { BattleClient } from '#app/battles/testing'
import { battleClient, beginBattleBy } from '#app/battles/testing'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { fuiConfig } from '#platform/ui/config'
import { battleHostOf } from '#server/battles'
import { KICKED, lockOut } from '#server/managers/penalties'
import { isLoadingScreenOpen } from '#session/battle/loadingScreens'

// Packages may lack the panel that offers a restart.
fuiConfig.skipsOptional = false

const FREE_MATCH = 6

beforeAll(async () => {
  const { tester } = await battleClient({ server: { guest: 'seasoned' } })
  await tester.wait(1500)
  // The popups of a login.
  ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
})

async function startMatching({ tester, server: { game }, player }: BattleClient): Promise<void> {
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: FREE_MATCH })
  await tester.tap('btnHuman')
  await tester.reads('开始游戏')
  // A room that has just opened ignores a quick tap.
  await tester.wait(500)
  await tester.tap('panelLoader/startBtn')
  await tester.until(() => game.matchmaker.isWaiting(game.rooms.of(player)!))
}

const seesMatching = ({ tester }: BattleClient) => tester.until(() => tester.sees('preTimeLable'))
const cut = ({ server, player }: BattleClient) => server.game.drop(player)
const find = ({ server }: BattleClient) => server.game.matchmaker.startDue()
const isBack = ({ tester, requests }: BattleClient) => tester.until(() => requests.some(({ route }) => route.endsWith('.reconnect')))
const waits = ({ tester }: BattleClient) => tester.wait(2000)

it.for<[string, ((lobby: BattleClient) => unknown)[]]>([
  ['and is back before a match is found', [seesMatching, cut, isBack, waits, find]],
  ['and misses that a match is found', [seesMatching, cut, find]],
  ['as a match is found', [seesMatching, find, cut]],
  ['while the matching screen opens', [cut, find]],
])('a player is cut off %s', async ([, steps]) => {
  const battle = await beginBattleBy(async (lobby) => {
    await startMatching(lobby)
    for (const step of steps) await step(lobby)
    return battleHostOf(lobby.player, lobby.server.game)!
  })
  battle.match.quiet = true
  await battle.until(() => battle.isRunning && battle.tester.sees('joystickUI/bg'), 90_000)
  await battle.walk(Math.PI / 2, 300)
  expect(battle.sent('startMove')).not.toEqual([])
  expect([isLoadingScreenOpen(), ModuleMgr.moduleIsOpen(UIDefine.RoomModule)]).toEqual([false, false])
  await battle.quit()
  expect([battle.takeErrors(), battle.client.serverLog.splice(0)]).toEqual([[], []])
})

it('a player whose map stands still while it loads can restart the game', async () => {
  const send = MVCMgr.facade.sendNotification.bind(MVCMgr.facade)
  const notes = vi.spyOn(MVCMgr.facade, 'sendNotification').mockImplementation((name, body) => {
    if (!name.startsWith('MESH_MAP')) send(name, body)
  })
  onTestFinished(() => notes.mockRestore())
  const restart = vi.spyOn(GlobalValue, 'refreshGame').mockImplementation(() => {})
  const battle = await beginBattleBy(async (lobby) => {
    await startMatching(lobby)
    await seesMatching(lobby)
    find(lobby)
    return battleHostOf(lobby.player, lobby.server.game)!
  })
  await battle.until(() => battle.tester.sees('refreshCom/btn'), 60_000)
  await battle.tester.tap('refreshCom/btn')
  expect(restart).toHaveBeenCalledOnce()
  await battle.quit()
})

it('who is thrown out by a manager while he waits for a match reads why, and can restart', async () => {
  const lobby = await battleClient()
  const { tester, server, player, ports } = lobby
  await startMatching(lobby)
  await seesMatching(lobby)
  lockOut(player, KICKED, server.game.seconds + 600, '辱骂@', server.game)
  await tester.reads('已被管理员踢出游戏')
  await tester.tap('sureBtn')
  await tester.wait(1000)
  expect(ports.restarts).toBe(1)
})
