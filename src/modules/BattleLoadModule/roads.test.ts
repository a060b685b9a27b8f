/** From a room through the loading screens, against the local server. */
import { beforeAll, expect, it, onTestFinished, vi } from 'vitest'
import type { BattleClient } from '#app/battles/testing'
import { battleClient } from '#app/battles/testing'
import { GameModeID, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { step, waitFor } from '#content/tutorials/steps'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ShortGuide } from '#modules/guide/steps/testing'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { Sprite } from '#platform/engine/render/Sprite'
import type { BattleHost } from '#server/battle/BattleHost'
import { seatInBattle } from '#server/battle/testing'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { isLoadingScreenOpen } from '#session/battle/loadingScreens'
import { MatchHandler } from '#session/handlers/MatchHandler'

let client: BattleClient
let host: BattleHost | undefined

beforeAll(async () => {
  client = await battleClient({ server: { guest: 'seasoned' } })
  const tick = () => {
    host?.advance(1)
    client.ports.clock.setTimer(tick, 34)
  }
  tick()
})

const until = (done: () => boolean) => client.tester.until(done, 40_000)
const sent = (operation: string) => client.requests.filter(({ route }) => route.endsWith(`.${operation}`)).map(({ body }) => body)
const isOpen = (id: string) => ModuleMgr.moduleIsOpen(id)
const isInBattle = () => isOpen(UIDefine.BattleModule) && !isLoadingScreenOpen()

async function startMatching(camp: RoleType, mode: GameModeID, wish = {}): Promise<void> {
  client.requests.length = 0
  MatchHandler.instance._createTeamRoom(camp, mode, -1, -1, wish)
  await until(() => MVCMgr.roomProxy.roomId > 0)
  MatchHandler.instance.TeamRoomMatch()
  await until(() => client.tester.sees('preTimeLable'))
}

async function findMatch(): Promise<BattleHost> {
  const { game } = client.server
  game.matchmaker.startDue()
  const found = [...game.battles.values()].at(-1) as BattleHost | undefined
  if (!found) throw new Error('no match was made')
  host = found
  await until(() => client.tester.sees('txtProgress'))
  return found
}

async function backToLobby(): Promise<void> {
  let hasLeft = false
  MatchHandler.instance.exitTeamRoom(() => {
    hasLeft = true
  })
  await until(() => hasLeft)
  if (isOpen(UIDefine.BattleModule)) MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE)
  await client.tester.wait(1500)
  MVCMgr.roomProxy.clearRoomData()
  expect([isLoadingScreenOpen(), GlobalValue.isInBattleLoading, isOpen(UIDefine.BattleModule)]).toEqual([false, false, false])
  expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []])
}

it('lets the owner cancel the matching', async () => {
  await startMatching(RoleType.HUMAN, GameModeID.match5v1)
  await client.tester.reads('审判者匹配中')
  await client.tester.tap('btnExit')
  await until(() => !isLoadingScreenOpen())
  expect(sent('TeamRoomCancelMatch')).toHaveLength(1)
  await backToLobby()
})

it('leads to the lobby if the room is gone when its owner cancels', async () => {
  await startMatching(RoleType.HUMAN, GameModeID.match5v1)
  for (const id of [UIDefine.HudMain, UIDefine.RoomModule]) ModuleMgr.closeModule(id)
  client.server.game.faults.add({ at: 'WispwoldMatching.matchHandler.TeamRoomCancelMatch', reply: { code: 2 } })
  await client.tester.tap('btnExit')
  await until(() => !isLoadingScreenOpen() && isOpen(UIDefine.HudMain))
  MatchHandler.instance.TeamRoomCancelMatch()
  await backToLobby()
})

it('leaves a beginner in his open room if no match can begin', async () => {
  const games = GlobalValue.userInfo.getModeData(GameModeID.free)
  const { humanNomalCnt } = games
  games.humanNomalCnt = 1
  MatchHandler.instance._createTeamRoom(RoleType.HUMAN, GameModeID.match5v1, -1, -1, {})
  await until(() => isOpen(UIDefine.RoomModule))
  ModuleMgr.closeModule(UIDefine.HudMain)
  client.server.game.push(client.player, 'startMatch', { code: 1, errMsg: '匹配暂停' })
  await client.tester.reads('匹配暂停')
  await client.tester.wait(1000)
  expect([isOpen(UIDefine.RoomModule), isOpen(UIDefine.HudMain)]).toEqual([true, false])
  games.humanNomalCnt = humanNomalCnt
  // The client reports it.
  expect(client.serverLog.splice(0)).toHaveLength(1)
  await backToLobby()
})

it("has the lobby's music again when somebody else cancels the matching", async () => {
  const isHeard = (clip: string) => () => client.ports.audio.playing.some((sound) => sound.clip === clip)
  await startMatching(RoleType.HUMAN, GameModeID.match5v1)
  await until(isHeard('waiting'))
  client.server.game.push(client.player, 'cancelMatch', {})
  await until(() => !isLoadingScreenOpen())
  expect([isHeard('town')(), isHeard('waiting')()]).toEqual([true, false])
  MatchHandler.instance.TeamRoomCancelMatch()
  await backToLobby()
})

it.each([
  [UIDefine.BattleLoadModule, RoleType.HUMAN, GameModeID.match5v1, 3, 'processTxt', 6],
  [UIDefine.BattleHuntingLoad, RoleType.GHOST, GameModeID.hunting, 9, 'loadHeadItem', 6],
  [UIDefine.BattlegroundLoad, RoleType.HUMAN, GameModeID.battleground, 8, 'loadHeadItem', 2],
])('%s shows who plays and hands over to the battle', async (id, camp, mode, battleType, seat, seats) => {
  await startMatching(camp, mode, { battleType })
  await findMatch()
  expect([isOpen(id), client.tester.sees('btnExit')]).toEqual([true, false])
  await until(() => client.tester.count(seat) === seats)
  await until(isInBattle)
  expect([sent('readyOk').length, sent('broadcastLoadProgress').at(-1)]).toEqual([1, { progress: 100 }])
  await backToLobby()
})

it('comes out of a match that is called off while it loads, and goes on after a cut', async () => {
  await startMatching(RoleType.GHOST, GameModeID.match5v1)
  const first = await findMatch()
  await until(() => BattlePreloadMgr.getInstance().loaded)
  first.abort()
  await until(() => !isLoadingScreenOpen())
  await client.tester.wait(1000)
  expect([isOpen(UIDefine.RoomModule), isOpen(UIDefine.BattleModule), GlobalValue.isInBattle]).toEqual([true, false, false])
  await backToLobby()

  await startMatching(RoleType.GHOST, GameModeID.match5v1)
  await findMatch()
  await until(() => BattlePreloadMgr.getInstance().loaded)
  client.server.game.drop(client.player, 'battle')
  await until(isInBattle)
  expect(sent('loginBattle')).toHaveLength(1)
  await backToLobby()
})

it('goes on loading the match when somebody else has already left it', async () => {
  await startMatching(RoleType.HUMAN, GameModeID.match5v1)
  await findMatch()
  await until(() => BattlePreloadMgr.getInstance().loaded)
  client.server.game.push(client.player, 'BATTLE_SETTLEMENT', { settlementUserID: 'AI1' }, 'battle')
  await until(() => isInBattle() || !GlobalValue.isInBattle)
  expect(isInBattle()).toBe(true)
  await backToLobby()
})

it.each(['sureBtn', 'cancelBtn'])('a match whose bundle is gone can be tried again, or left at once (%s)', async (answer) => {
  const { ports, server, player, tester } = client
  const readText = ports.assets.readText.bind(ports.assets)
  const blocked = vi.spyOn(ports.assets, 'readText').mockImplementation(async (url) => {
    if (url.includes('/battleModule/')) throw new Error(`${url} is gone`)
    return readText(url)
  })
  const loaded = assets.getBundle(UIDefine.BattleModule)
  if (loaded) assets.removeBundle(loaded)
  await startMatching(RoleType.HUMAN, GameModeID.match5v1)
  await findMatch()
  await tester.reads('对局加载失败')
  blocked.mockRestore()
  await tester.tap(`AlertManager/${answer}`)
  if (answer === 'sureBtn') await until(isInBattle)
  else {
    await until(() => isOpen(UIDefine.HudMain) && !isLoadingScreenOpen() && !isOpen(UIDefine.RoomModule))
    expect([GlobalValue.isInBattle, server.game.battles.has(player)]).toEqual([false, false])
  }
  await backToLobby()
})

it('still shows the map of a match that a tutorial has loaded too', async () => {
  ShortGuide.run('ShortGuide', { 1: [step('OPEN_BATTLE_LOAD_UI'), waitFor('GUIDE_TRAP_PUT')] })
  onTestFinished(() => void MVCMgr.facade.removeMediator('ShortGuide'))
  await startMatching(RoleType.HUMAN, GameModeID.match5v1)
  await findMatch()
  await until(isInBattle)
  const pictures = app.scene.root.getComponentsInChildren(Sprite)
  expect(pictures.filter(({ spriteFrame }) => spriteFrame?.texture.isValid === false)).toHaveLength(0)
  await backToLobby()
})

it('leaves a player who enters without a room to the plain bar, also after a cut', async () => {
  host = seatInBattle(client.server.game, [{ player: client.player }])
  await until(() => BattlePreloadMgr.getInstance().loaded)
  client.server.game.drop(client.player, 'battle')
  await until(() => isOpen(UIDefine.BattleModule) || isLoadingScreenOpen())
  expect(isLoadingScreenOpen()).toBe(false)
  await until(() => GlobalValue.gameStart)
  await backToLobby()
})
