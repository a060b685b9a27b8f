import { expect, it, onTestFinished, vi } from 'vitest'
import { WebSocket } from 'ws'
import { inLobby } from '#app/session/testing'
import type { OnlineOptions } from '#app/testing'
import { AUDIENCE_TYPE, BATTLE_STATUS, ClientBattleType, GameModeID, KICK_TYPE } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { ReplyFn } from '#net/reply'
import { LOST } from '#net/reply'
import type { Battle } from '#server/battles'
import { sendIntoBattle } from '#server/battles'

const normal = { mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL }
const trial = { mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY }
const running = { ...normal, battleStatus: BATTLE_STATUS.WAIT_USER_REQUEST_START }

async function inBattle(battle: Battle = { battleData: running }, options?: OnlineOptions) {
  const client = await inLobby(options)
  const { tester, game, player, asked } = client
  sendIntoBattle(player, battle, game)
  await tester.until(() => asked('battleHandler.entry').length === 1)
  const push = async (name: string, body = {}) => {
    game.push(player, name, body, 'battle')
    await tester.wait(300)
  }
  return { ...client, push }
}

it('delays messages that arrive while loading, also with a battle connector', async () => {
  const { tester, game, player, CMD, ModuleMgr, GlobalValue, asked, hear, push, errors } = await inBattle({
    battleData: running,
    way: { clientBattleType: ClientBattleType.battleConnector },
  })
  // The test plays the loading screen's part.
  vi.spyOn(ModuleMgr, 'moduleWillOpen').mockReturnValue(true)
  const notes = hear('GET_PREPARE_START_BATTLE', 'USER_ALL_LOAD_OK', 'START_BATTLE', 'RECONNECT_GET_BATTLE_DATA')
  await push('prepareStartBattle', normal)
  await push('allLoadOk')
  await push('startBattle', { startTime: 5 })
  expect(notes.map(([name]) => name)).toEqual(['GET_PREPARE_START_BATTLE'])
  CMD.instance.resReadyOk()
  await tester.until(() => notes.length === 3)
  expect(notes.slice(1)).toMatchObject([
    ['START_BATTLE', { startTime: 5 }],
    ['RECONNECT_GET_BATTLE_DATA', running],
  ])
  for (const operation of ['connect', 'entry', 'readyOk', 'getBattleData']) expect(asked(`battleConnector.battleHandler.${operation}`)).toHaveLength(1)

  // Loaded for the next battle, or for a record.
  CMD.instance.resReadyOk()
  expect(notes.filter(([name]) => name === 'START_BATTLE')).toHaveLength(1)

  // A server that hasn't been measured counts as slow.
  const warns = () => tester.words().includes('当前网络状况不佳')
  await tester.until(() => !warns())
  const { PingMgr } = await import('#net/PingMgr')
  PingMgr.instance.setPingCacheList([{ ip: '127.0.0.1', ping: 20 }])
  GlobalValue.isInSettlement = true
  sendIntoBattle(player, { battleData: running }, game)
  await tester.until(() => asked('battleHandler.entry').length === 2)
  await tester.wait(300)
  expect(warns()).toBe(false)
  expect([GlobalValue.isInBattle, GlobalValue.isInSettlement, errors]).toEqual([true, false, []])
})

it.for(['battle connection', 'lobby connection', 'foreground'] as const)('is back in its battle at once after losing the %s', async (lost) => {
  const { tester, game, player, ports, session, CMD, asked, hear } = await inBattle()
  CMD.instance.resReadyOk()
  await tester.wait(500)
  const notes = hear('RECONNECT_GET_BATTLE_DATA', 'BE_SELECT_RECONNECT')
  if (lost === 'foreground') {
    ports.screen.show(false)
    // While a device sleeps, only its clock goes on.
    const wall = ports.clock.wall.bind(ports.clock)
    vi.spyOn(ports.clock, 'wall').mockImplementation(() => wall() + 12_000)
    ports.screen.show(true)
  } else game.drop(player, lost === 'battle connection' ? 'battle' : 'connector')
  await tester.until(() => notes.length > 0, 4500)
  expect(notes).toMatchObject([['RECONNECT_GET_BATTLE_DATA', running]])
  expect([asked('reconnect').length, asked('readyOk').length, session.isReconnecting]).toEqual([1, 1, false])
})

it('is back in its battle soon after the line has died without a word', async () => {
  const { tester, game, CMD, hear } = await inBattle({ battleData: running }, { server: { heartbeat: 2 } })
  CMD.instance.resReadyOk()
  await tester.wait(500)
  const notes = hear('RECONNECT_GET_BATTLE_DATA')
  // On a dead line, a browser reports the close only after a minute.
  const close = vi.spyOn(WebSocket.prototype, 'close').mockImplementation(() => {})
  onTestFinished(() => void close.mockRestore())
  game.faults.add({ at: 'battle:heartbeat' })
  await tester.until(() => notes.length > 0, 20_000)
})

it('if the connection is lost before the reply to a rejoin, the next connection tries again', async () => {
  const { tester, game, player, session, errors } = await inLobby()
  const giveUp = vi.spyOn(session.battle, 'reconnectFail')
  const request = vi
    .spyOn(session.m_pClientPomelo, 'Request')
    .mockImplementation((_route: string, _body: unknown, answer?: ReplyFn) => answer?.({ code: LOST }))
  session.selectReconnectFlag = true
  game.push(player, 'SELECT_RECONNECT', normal)
  await tester.wait(7000)
  expect([request.mock.calls.filter(([route]) => route.endsWith('selectReconnect')).length, giveUp.mock.calls, errors]).toEqual([1, [], []])
})

it('asks a player who has just started whether to rejoin, unless the battle allows none', async () => {
  const { tester, game, player, session, ModuleMgr, GlobalValue, asked, errors } = await inLobby()
  vi.spyOn(ModuleMgr, 'hasModule').mockReturnValue(true)
  const openModule = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  const audienceList = [null, { userID: player.userID, camp: 2 }]
  const userList = [null, ...[1, 2].map((camp) => ({ userID: `player of ${camp}`, camp }))]
  const battle = { battleData: { ...normal, battleStatus: BATTLE_STATUS.WAIT_USER_LOGIN, audienceList, userList }, loadData: { usersInfo: [] } }
  session.selectReconnectFlag = false
  game.push(player, 'SELECT_RECONNECT', trial)
  await tester.until(() => asked('selectReconnect').length === 1)

  game.battles.set(player, battle)
  game.push(player, 'SELECT_RECONNECT', normal)
  await tester.tap('winComp/sureBtn')
  await tester.until(() => asked('loginBattle').length === 1 && !tester.sees('winComp'))
  await tester.wait(300)
  expect(asked('selectReconnect')).toEqual([{ isReconnect: 2 }, { isReconnect: 1 }])
  expect([GlobalValue.watchUserId, GlobalValue.audienceType, asked('battleHandler.entry')]).toEqual(['player of 2', AUDIENCE_TYPE.CUSTOM_AUDIENCE, []])
  expect(openModule).toHaveBeenCalledWith('BattleLoadModule', true, expect.objectContaining({ loadType: 1 }))
  expect(errors).toEqual([])
})

it('leaves a battle that is gone, without cutting the lobby connection', async () => {
  const { tester, game, player, session, CMD, GlobalValue, asked, hear, push } = await inBattle()
  const exits = hear('EXIT_BATTLE')
  game.battles.clear()
  await push('allLoadOk')
  CMD.instance.resReadyOk()
  await tester.reads('游戏已结束，无法进入游戏。')
  expect([exits.length, GlobalValue.isInBattle]).toEqual([1, false])
  await tester.until(() => asked('getTeamRoomInfo').length === 1)

  game.kick(player, KICK_TYPE.NO_BATTLE_OBJ, 'battle')
  await tester.until(() => asked('getTeamRoomInfo').length === 2)
  await tester.wait(1000)
  expect([session.m_pBattlePomelo, asked('reconnect')]).toEqual([null, []])
})

it('frees a player whose battle connection is gone when his battle has loaded', async () => {
  const { tester, session, CMD, GlobalValue, asked, push } = await inBattle()
  await push('allLoadOk')
  session.battle.drop()
  CMD.instance.resReadyOk()
  await tester.reads('游戏已结束，无法进入游戏。')
  expect([GlobalValue.isInBattle, asked('getTeamRoomInfo').length]).toEqual([false, 1])
})

it('loads a battle without a screen of its own behind one bar', async () => {
  const { tester, MVCMgr, ModuleMgr, asked, push } = await inBattle()
  const { above } = await import('#common/above')
  let report = (_percent: number): unknown => 0
  const load = vi.fn((_battle, callback) => {
    report = (percent) => callback.apply(percent)
  })
  Object.assign(above, { BattlePreloadMgr: { getInstance: () => ({ load }) } })
  const openModule = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  await push('prepareStartBattle', trial)
  await push('prepareStartBattle', trial)
  report(50)
  MVCMgr.facade.sendNotification('MESH_MAP_PROGRESS', 0.5)
  await tester.reads('加载中47%')
  report(100)
  expect([load.mock.calls.length, openModule.mock.lastCall]).toMatchObject([1, ['battleModule', false, trial]])
  MVCMgr.facade.sendNotification('MESH_MAP_INITED')
  MVCMgr.facade.sendNotification('MODULE_OPEN_COMPLETE', 'Mail')
  await tester.reads('加载中95%')
  MVCMgr.facade.sendNotification('MODULE_OPEN_COMPLETE', 'battleModule')
  await tester.until(() => asked('readyOk').length === 1)
  expect([tester.words().includes('加载中'), ModuleMgr.moduleIsOpen('HudMain')]).toEqual([false, false])
})

it('shows no bar for a battle that a tutorial loads already', async () => {
  const { tester, push } = await inBattle()
  const { above } = await import('#common/above')
  const load = vi.fn()
  Object.assign(above, { BattlePreloadMgr: { getInstance: () => ({ isLoading: true, load, stopload() {} }) } })
  await push('prepareStartBattle', normal)
  expect([tester.words().includes('加载中'), load.mock.calls.length]).toEqual([false, 0])
})

const { GAME_OVER, NO_BATTLE_OBJ } = KICK_TYPE
it.for([undefined, 'settlement', GAME_OVER, NO_BATTLE_OBJ] as const)(
  'frees the lobby of a battle that ends while it is loading, told by a kick or settlement (%s) or missed at a reconnect',
  async (reason) => {
    const { tester, game, player, session, MVCMgr, GlobalValue, push } = await inBattle()
    const { above } = await import('#common/above')
    const stopload = vi.fn()
    Object.assign(above, { BattlePreloadMgr: { getInstance: () => ({ load() {}, stopload }) } })
    MVCMgr.roomProxy.isMatching = true
    await push('prepareStartBattle', trial)
    await tester.reads('加载中')

    // He was on the way back into it.
    session.isReconnecting = true
    game.battles.clear()
    if (reason === undefined) game.drop(player)
    else if (reason === 'settlement') await push('BATTLE_SETTLEMENT', {})
    else game.kick(player, reason, 'battle')
    await tester.until(() => !tester.words().includes('加载中'))
    expect([stopload.mock.calls.length, MVCMgr.roomProxy.isMatching, GlobalValue.isInBattle, GlobalValue.isReconnecting]).toEqual([1, false, false, false])
  },
)

it('who leaves a match that cannot be loaded knows what it costs him; a commentator keeps his seat in the room, and is no spectator there', async () => {
  const { tester, game, player, GlobalValue, asked } = await inLobby()
  const { above } = await import('#common/above')
  const load = (_battle: object, _callback: object, failed: () => void) => failed()
  Object.assign(above, { BattlePreloadMgr: { getInstance: () => ({ load, stopload() {} }) } })
  const userList = [{ userID: 'player of 1', camp: 1 }]
  const commentatorList = [{ userID: player.userID, camp: 1 }]
  for (const [more, words] of [
    [{}, '取消会离开对局，扣除信誉'],
    [{ commentatorList }, '取消会离开对局\n'],
  ] as const) {
    game.battles.set(player, { battleData: { ...running, userList, ...more } })
    game.push(player, 'LOGIN_BATTLE', { host: game.hostOf(player), port: game.ports.battle })
    await tester.reads(words)
    // As the battle does if its window has failed.
    GlobalValue.clearAudienceData()
    await tester.tap('AlertManager/cancelBtn')
    await tester.until(() => !GlobalValue.isInBattle)
  }
  expect([asked('exitTeamRoom').length, asked('exitAudience').length, GlobalValue.isAudience]).toEqual([1, 1, false])
  // The next match of his room has begun while his line was gone.
  game.push(player, 'SELECT_RECONNECT', running)
  await tester.until(() => asked('selectReconnect').length === 1)
})

it('who stops watching a friend as his line goes is led into a match of his own that has begun meanwhile', async () => {
  const { tester, game, player, session, GlobalValue, asked } = await inLobby()
  game.faults.add({ at: 'WispwoldArea.audienceBattleHandler.exitAudience', drop: true })
  game.battles.set(player, { battleData: running })
  GlobalValue.watchRecord = true
  session.battle.stopWatching()
  GlobalValue.watchRecord = false
  await tester.until(() => asked('battleHandler.loginBattle').length === 1)
  expect(asked('exitAudience')).toHaveLength(1)
})

it('returns from a battle to where the player came from', async () => {
  const { tester, game, MVCMgr, ModuleMgr, GlobalValue } = await inLobby()
  const { CallBackVo } = await import('#common/CallBackVo')
  let steps: string[] = []
  const note = (step: string) => steps.push(step) && ModuleMgr
  vi.spyOn(ModuleMgr, 'syncOpenModule').mockImplementation((id, _loading, params) => note(params ? `${id} ${JSON.stringify(params)}` : id) as never)
  vi.spyOn(ModuleMgr, 'syncDisposeModule').mockImplementation((id) => note(`then no ${id}`) as never)
  vi.spyOn(ModuleMgr, 'disposeModule').mockImplementation((id) => void note(`no ${id}`))
  const leave = async (exit: object | undefined, values: Partial<typeof GlobalValue> = {}, room?: object) => {
    steps = []
    if (room) game.faults.add({ at: 'WispwoldMatching.matchHandler.getTeamRoomInfo', reply: room })
    Object.assign(GlobalValue, { isAudience: false }, values)
    MVCMgr.facade.sendNotification('EXIT_BATTLE', exit)
    await tester.wait(500)
    return steps.join(', ')
  }
  const both = 'then no battleModule, then no Settlement'
  const tried = { ...trial, roleID: 101, skinID: 10101 }
  expect(await leave({ battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING })).toBe('HudMain, then no battleModule, then no HuttingSettlement')
  expect(await leave(undefined, { exitBattleOpen: { moduleName: 'Store' } }, { code: 500 })).toBe(`HudMain, ${both}`)
  expect(await leave(tried)).toContain('RoleBook')
  expect(await leave({}, { isAudience: true, audienceType: AUDIENCE_TYPE.CHAT_WIN })).toBe(`HudMain, Chating {"type":4}, ${both}`)
  expect(await leave({ battleMode: GameModeID.battleground }, { isAudience: true, audienceType: AUDIENCE_TYPE.RECORD })).toContain('"Record2"')
  expect(await leave(tried, { exitBattleOpen: { moduleName: 'Store' } })).toBe('Store, then no battleModule')
  MVCMgr.roomProxy.roomId = 7
  expect(await leave(tried)).toBe('RoleBook {"type":0,"roleID":101,"skinID":10101}, then no battleModule')
  // Else the next invitation would be one to the room of the try-out, which the server has closed.
  expect(MVCMgr.roomProxy.roomId).toBe(0)

  for (const name of ['A', 'B']) GlobalValue.leaveInstanceCBList.push(new CallBackVo((list) => note(JSON.stringify(list)), null, name, 1))
  expect(await leave(trial)).toBe('["B",1], ["A",1], HudMain, then no battleModule')
  expect(await leave({ guideExit: 2 })).toMatch(/^no battleModule/)
  expect(await leave({})).toMatch(/^no battleModule, no Settlement/)

  const openModule = vi.spyOn(ModuleMgr, 'openModule')
  MVCMgr.mailProxy.serverOpenMailRid = 'm1'
  for (const id of ['Bag', 'battleModule', 'battleModule']) MVCMgr.facade.sendNotification('MODULE_DISPOSED', id)
  expect(openModule.mock.calls).toEqual([['Mail', false, { openRid: 'm1' }]])
})
