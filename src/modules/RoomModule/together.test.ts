/** Tests with two players, from a common room into a battle and back. The first uses the whole client, the second only sockets. */
import { afterEach, beforeAll, expect, it, vi } from 'vitest'
import type { BattleClient, TestBattle } from '#app/battles/testing'
import { battleClient, beginBattleBy } from '#app/battles/testing'
import { BattleTime } from '#common/BattleTime'
import { ActivityId, enterTeamRoomType, GameModeID, MicroStatus, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { secondsUntilWatching } from '#modules/RoomModule/custom/watching'
import { app } from '#platform/engine/App'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { STANDARD } from '#server/battle/tuning'
import { battleHostOf } from '#server/battles'
import { updateUser } from '#server/belongings'
import type { Room } from '#server/Room'
import { roomForNewcomer, USUAL_ROOM } from '#server/residentRooms'
import { TestClient } from '#server/testing'
import { isLoadingScreenOpenOrOpening } from '#session/battle/loadingScreens'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { BgWindow } from '#widgets/dialogs/BgWindow'
import { joinRoom } from '#widgets/features/social/joinChecks'

const ENTRIES = { free: 6, battleground: 3, custom: 4, hunting: 5 }
/** The buttons that continue from each screen of the results. */
const CONTINUE_BUTTONS = ['hint', 'tfCount', 'btnNext', 'btnOK', 'btnClose']

let client: BattleClient
let mate: TestClient

beforeAll(async () => {
  client = await battleClient({ server: { guest: 'seasoned', heartbeat: 5 } })
  await client.tester.wait(1500)
  ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
  mate = await TestClient.logIn(client.server, client.ports.clock, 'mate')
})

afterEach(() => {
  mate.received.length = 0
  expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []])
})

async function openRoom(mode: keyof typeof ENTRIES, button: string): Promise<Room> {
  const { tester, server, player } = client
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: ENTRIES[mode] })
  await tester.tap(button)
  await tester.until(() => tester.sees('btnLeave'))
  await tester.wait(2500)
  return server.game.rooms.of(player)!
}

async function shareRoom(mode: keyof typeof ENTRIES, button: string): Promise<Room> {
  const room = await openRoom(mode, button)
  expect(await mate.area('matchHandler.enterTeamRoom', { roomID: room.roomID, extra: {} })).toMatchObject({ code: 0 })
  await client.tester.reads(mate.player.userInfo.userName)
  return room
}

/** Starts the match and waits until the second player has loaded. */
async function startWithMate(): Promise<TestBattle> {
  await mate.matching('TeamRoomPrepare')
  const battle = await beginBattleBy(async ({ tester, server }) => {
    await tester.tap('panelLoader/startBtn')
    await mate.waitForPush('startMatch')
    server.game.matchmaker.startDue()
    return battleHostOf(mate.player, server.game)!
  })
  battle.match.quiet = true
  await mate.enter()
  for (const operation of ['readyOk', 'prepareBattle']) await mate.battle(operation)
  return battle
}

async function startTogether(): Promise<TestBattle> {
  const battle = await startWithMate()
  await battle.until(() => battle.isRunning, 60_000)
  await battle.wait(4000)
  return battle
}

function winAtOnce({ match: { boxes }, host }: TestBattle): void {
  boxes.fullCoffers.push(...boxes.unfinishedCoffers.slice(0, STANDARD.coffersToWin))
  host.advance(1)
}

/** Taps through all screens of the results. */
async function backToRoom(battle: TestBattle): Promise<void> {
  const { tester } = battle
  for (let screens = 0; screens < 12 && !tester.sees('exitBtn'); screens++) {
    await battle.wait(3500)
    const button = CONTINUE_BUTTONS.find((names) => tester.sees(names))
    if (button) await tester.tap(button)
  }
  await tester.until(() => tester.sees('btnLeave'))
  expect([GlobalValue.isInBattle, MVCMgr.roomProxy.isMatching]).toEqual([false, false])
}

// Has to be the first test, because the loading screen's code must not be loaded yet.
it('the room stays open if a match is cancelled before its loading screen is shown', async () => {
  const { tester, server, player } = client
  const room = await openRoom('hunting', 'btnEnter')
  ModuleMgr.closeModule(UIDefine.GameRuleModule)
  server.game.matchmaker.enter(room, player)
  server.game.matchmaker.cancel(room, player)
  await tester.wait(3000)
  expect([isLoadingScreenOpenOrOpening(), tester.sees('exitBtn')]).toEqual([false, true])
  await tester.tap('exitBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  await tester.wait(2500)
})

it.each([
  ['battle', 0],
  ['connector', 0],
  ['connector', 3],
] as const)('two humans are in one team, and get their result once even if the %s connection is lost %i frames after the end', async (door, frames) => {
  const { server, player, tester } = client
  await shareRoom('free', 'btnHuman')
  const battle = await startTogether()
  const { match } = battle
  expect(match.seats.filter(({ isBot }) => !isBot).map(({ roleType }) => roleType)).toEqual([RoleType.HUMAN, RoleType.HUMAN])

  const events = vi.spyOn(server.game, 'emit')
  const { money } = player.userInfo
  winAtOnce(battle)
  await battle.frames(frames)
  server.game.drop(player, door)
  await backToRoom(battle)
  expect(events.mock.calls.filter(([one, { type }]) => one === player && type === 'finishCombat')).toHaveLength(1)
  expect([player.userInfo.money, GlobalValue.userInfo.money]).toEqual([money + 100, money + 100])
  await tester.reads(mate.player.userInfo.userName)
  events.mockRestore()
  await battle.quit()
})

it.each(['is cut', 'has died without a word'])('a player whose line %s as the match ends sees its results when he is back', async (how) => {
  const { server, player, tester } = client
  await shareRoom('free', 'btnHuman')
  const battle = await startTogether()
  const { game } = server
  if (how === 'is cut') game.drop(player)
  else for (const way of ['push', 'kick'] as const) vi.spyOn(game, way).mockImplementation(() => {})
  winAtOnce(battle)
  if (how !== 'is cut') {
    await battle.frames(60)
    vi.restoreAllMocks()
    game.drop(player)
  }
  await battle.until(() => tester.sees('hint'))
  await backToRoom(battle)
  await battle.quit()
})

it('two friends play two matches in a row, though one of them loads the page anew in the first; his speaker, switched off there, stays off', async () => {
  const { server, ports, tester } = client
  await shareRoom('free', 'btnHuman')
  const first = await startTogether()
  mate = await TestClient.logIn(server, ports.clock, 'mate')
  await mate.waitForPush('SELECT_RECONNECT')
  await mate.area('playerHandler.selectReconnect', { isReconnect: 1 })
  await mate.enter('loginBattle')
  for (const operation of ['readyOk', 'getBattleData']) await mate.battle(operation)
  await mate.battle('changeVoiceStatus', { voiceType: 'loudspeaker', status: MicroStatus.Mute })
  winAtOnce(first)
  await mate.waitForPush('BATTLE_SETTLEMENT')
  await backToRoom(first)
  await mate.matching('TeamRoomPrepare')
  await tester.tap('panelLoader/startBtn')
  await mate.waitForPush('startMatch')
  server.game.matchmaker.startDue()
  const second = battleHostOf(mate.player, server.game)!
  expect(second.match.seats.filter(({ isBot }) => !isBot)).toHaveLength(2)
  expect(second.match.seatOf(mate.player.userID)?.voice.loudspeakerStatus).toBe(MicroStatus.Mute)
  await tester.until(() => tester.sees('txtProgress'))
  await tester.wait(1000)
  second.abort()
  await tester.until(() => tester.sees('btnLeave'))
  await first.quit()
})

it.each(['matching', 'loading'])("the battle opens even if the lobby's connection is lost while %s", async (step) => {
  const { tester, server, player } = client
  const { game } = server
  await openRoom('free', 'btnHuman')
  const battle = await beginBattleBy(async () => {
    await tester.tap('panelLoader/startBtn')
    await tester.until(() => tester.sees('preTimeLable'))
    if (step === 'loading') {
      game.matchmaker.startDue()
      await tester.until(() => tester.sees('txtProgress'))
    }
    game.drop(player)
    await tester.wait(6000)
    if (step === 'matching') expect(tester.sees('preTimeLable')).toBe(true)
    game.matchmaker.startDue()
    return battleHostOf(player, game)!
  })
  await battle.until(() => battle.isRunning, 60_000)
  expect(isLoadingScreenOpenOrOpening()).toBe(false)
  await battle.quit()
})

it('if the connection is lost during the results, the player returns to the room', async () => {
  await shareRoom('free', 'btnHuman')
  const battle = await startTogether()
  winAtOnce(battle)
  await battle.until(() => client.tester.sees('hint'))
  await battle.wait(3000)
  await client.tester.tap('hint')
  await battle.wait(1000)
  client.server.game.drop(client.player)
  await backToRoom(battle)
  await battle.quit()
})

it.each([
  ['the connection is lost', { drop: true }],
  // Longer than the client waits for other answers.
  ['the server is slow', { delay: 40_000 }],
])('if %s as the last result closes, the player still returns to the room', async (_how, fault) => {
  await shareRoom('free', 'btnHuman')
  const battle = await startTogether()
  winAtOnce(battle)
  client.server.game.faults.add({ at: 'WispwoldMatching.matchHandler.getTeamRoomInfo', ...fault })
  await backToRoom(battle)
  await battle.quit()
})

it('if a match is aborted while the connection is lost, its results are shown before the room', async () => {
  await shareRoom('free', 'btnHuman')
  const battle = await startTogether()
  battle.host.abort()
  client.server.game.drop(client.player)
  await backToRoom(battle)
  await battle.wait(2000)
  expect(ModuleMgr.moduleIsOpen(UIDefine.Evaluate)).toBe(false)
  await battle.quit()
})

it('if a match is aborted during its opening, the results stay open until the player closes them', async () => {
  await shareRoom('free', 'btnHuman')
  const battle = await startWithMate()
  await battle.until(() => battle.window?.pass.isPlaying === true)
  battle.host.abort()
  await battle.until(() => ModuleMgr.moduleIsOpen(UIDefine.Evaluate))
  battle.window!.pass.backToGame()
  await battle.wait(1000)
  expect(ModuleMgr.moduleIsOpen(UIDefine.Evaluate)).toBe(true)
  await backToRoom(battle)
  await battle.quit()
})

it.each([UIDefine.Convene, UIDefine.ChangeRole])('%s is not shown if the player leaves the room while it loads', async (id) => {
  const { tester } = client
  await openRoom('free', 'btnHuman')
  MatchHandler.instance.exitTeamRoom()
  ModuleMgr.openModule(id)
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  await tester.wait(2500)
  expect(ModuleMgr.moduleIsOpen(id)).toBe(false)
})

it('a player who changes from one room to another sees the new one, and not the mode selection', async () => {
  const { tester, server, player } = client
  await mate.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, mode: GameModeID.free } })
  const { roomID } = server.game.rooms.of(mate.player)!
  await openRoom('free', 'btnHuman')
  ModuleMgr.disposeModule(UIDefine.SelectMode)
  GlobalValue.roomBackIsOpenSelectMode = true
  MatchHandler.instance.exitTeamRoom()
  void MatchHandler.instance.enterTeamRoom(roomID)
  await tester.until(() => server.game.rooms.of(player)?.roomID === roomID)
  await tester.wait(2500)
  expect([tester.words().includes(mate.player.userInfo.userName), ModuleMgr.moduleIsOpen(UIDefine.SelectMode)]).toEqual([true, false])
  // The client reports that the first room's screen was still open.
  client.serverLog.length = 0
  await tester.tap('exitBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  await tester.wait(2500)
})

it('who sits with a friend is asked before he goes to another room, also while he is in the lobby', async () => {
  const { tester, server, player } = client
  const room = await shareRoom('free', 'btnHuman')
  const other = server.game.rooms.create(server.game.residents[0], USUAL_ROOM)
  const refuses = async () => {
    await tester.reads('你当前已在5v1自由赛五行者房间')
    await tester.tap('cancelBtn')
    await tester.wait(500)
    expect([tester.sees('cancelBtn'), server.game.rooms.of(player)]).toEqual([false, room])
  }
  CreateRoomRule.inst.goToRoom(RoleType.GHOST, GameModeID.free)
  await refuses()
  await tester.tap('btnLeave')
  await tester.until(() => tester.sees('btnMC'))
  void joinRoom({ roomID: other.roomID }, undefined, enterTeamRoomType.Invitation, new FuiComponent())
  await refuses()
  ActivityMgr.openActivity(ActivityId.Companions)
  await tester.tap('btnQuick')
  await refuses()
  await tester.tap('btnQuick')
  await tester.tap('sureBtn')
  await tester.until(() => server.game.rooms.of(player) !== room && tester.sees('exitBtn'))
  await tester.tap('exitBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  await tester.wait(2500)
})

it("a member sees the owner's start and cancel, and can be removed from the room", async () => {
  const { tester, server, player } = client
  const room = await shareRoom('free', 'btnHuman')
  await tester.tap('exitBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  void MatchHandler.instance.enterTeamRoom(room.roomID)
  await tester.tap('prepareBtn')
  await tester.reads('已点灯')
  await mate.matching('TeamRoomMatch')
  await tester.until(() => tester.sees('preTimeLable'))
  expect(tester.sees('btnExit')).toBe(false)
  await mate.matching('TeamRoomCancelMatch')
  await tester.until(() => !isLoadingScreenOpenOrOpening())
  await mate.matching('TeamRoomKick', { userID: player.userID })
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  expect(server.game.rooms.of(player)).toBeUndefined()
  await tester.wait(2500)
})

it('who joins a room that searches already comes along, and may leave when that takes too long', async () => {
  const { tester, server, player } = client
  const { rooms, matchmaker } = server.game
  await mate.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, mode: GameModeID.free } })
  const join = async () => {
    await mate.matching('TeamRoomMatch')
    void MatchHandler.instance.enterTeamRoom(rooms.of(mate.player)!.roomID)
    await tester.until(() => tester.sees('preTimeLable'))
  }
  await join()
  expect(tester.sees('btnExit')).toBe(false)
  await tester.tap('btnExit')
  await tester.tap('exitBtn')
  await tester.until(() => !rooms.of(player))
  await tester.wait(2500)
  const battle = await beginBattleBy(async () => {
    await join()
    matchmaker.startDue()
    return battleHostOf(player, server.game)!
  })
  expect(battle.match.seatOf(mate.player.userID)).toBeDefined()
  await battle.until(() => tester.sees('txtProgress'))
  await tester.wait(1000)
  battle.host.abort()
  await tester.until(() => !GlobalValue.isInBattle && tester.sees('btnLeave'))
  await battle.quit()
})

it.each([
  ['hunting', 0],
  ['battleground', 48],
] as const)('two players play %s in one team, and return to their room when the match is aborted', async (mode, offset) => {
  await shareRoom(mode, 'btnEnter')
  ModuleMgr.closeModule(UIDefine.GameRuleModule)
  // The player's own title is only shown to humans. The mate's stands beside it, or alone in the middle.
  const { player, server } = client
  updateUser(player, { useTitle: { id: 1, lv: 1 } }, server.game)
  updateUser(mate.player, { useTitle: { id: 4, lv: 1 } }, server.game)
  await client.tester.wait(200)
  const [title, middle] = ['titleIcon2', 'txtTwoName'].map((name) => findSight(sightsUnder(app.scene.root), name)!.x)
  expect(Math.round((title - middle) * GlobalValue.getScreenSize().width)).toBe(offset)
  const battle = await startTogether()
  expect(battle.match.seatOf(mate.player.userID)?.camp).toBe(battle.seat.camp)
  battle.host.abort()
  await backToRoom(battle)
  await battle.quit()
})

it('a newcomer whom computer players have invited decides himself when his next match begins', async () => {
  const { tester, server, player } = client
  const { matchmaker } = server.game
  const room = roomForNewcomer(player, server.game)!
  void MatchHandler.instance.enterTeamRoom(room.roomID)
  const battle = await beginBattleBy(async () => {
    await tester.until(() => matchmaker.isWaiting(room), 90_000)
    matchmaker.startDue()
    return battleHostOf(player, server.game)!
  })
  battle.match.quiet = true
  await battle.until(() => battle.isRunning, 60_000)
  await battle.wait(4000)
  winAtOnce(battle)
  await backToRoom(battle)
  await battle.wait(20_000)
  expect(matchmaker.isWaiting(room)).toBe(false)
  await battle.quit()
})

/** Watches a match from the commentator's seat. */
async function commentate() {
  const { tester } = client
  await shareRoom('custom', 'btnEnter')
  MatchHandler.instance.applyCommentator()
  await tester.until(() => !MVCMgr.roomProxy.myRoomMemberVo)
  const battle = await startWithMate()
  await battle.until(() => tester.sees('battleScene') && !isLoadingScreenOpenOrOpening())
  return battle
}

it('a commentator watches the battle live, and returns to the room at its end', async () => {
  const { server } = client
  const battle = await commentate()
  expect([GlobalValue.isAudience, server.game.battles.has(client.player)]).toEqual([true, true])
  await battle.wait(4000)
  winAtOnce(battle)
  await backToRoom(battle)
  await battle.quit()
})

it.each(['sees it run', 'returns to the room if it is called off'])(
  'a commentator who still reads the results when the next match begins %s',
  async (outcome) => {
    const { tester, server, player } = client
    const { game } = server
    await mate.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, mode: GameModeID.customRoom } })
    void MatchHandler.instance.enterTeamRoom(game.rooms.of(mate.player)!.roomID)
    await tester.until(() => tester.sees('btnLeave'))
    MatchHandler.instance.applyCommentator()
    await tester.wait(1000)
    await mate.matching('agreeCommentator', { agreeUserID: player.userID })
    await tester.until(() => !MVCMgr.roomProxy.myRoomMemberVo)
    const start = async () => {
      await mate.matching('TeamRoomMatch')
      game.matchmaker.startDue()
      const host = battleHostOf(mate.player, game)!
      host.match.quiet = true
      await mate.enter()
      for (const operation of ['readyOk', 'prepareBattle']) await mate.battle(operation)
      return host
    }
    const battle = await beginBattleBy(start)
    await battle.until(() => tester.sees('battleScene') && !isLoadingScreenOpenOrOpening())
    await battle.wait(4000)
    winAtOnce(battle)
    await battle.until(() => tester.sees('hint'))
    await battle.wait(3500)
    await tester.tap('hint')
    await battle.until(() => ModuleMgr.moduleIsOpen(UIDefine.Settlement))
    const next = await start()
    if (outcome === 'sees it run') {
      for (let seconds = 0; seconds < 30; seconds++) {
        next.advance(30)
        await tester.wait(1000)
      }
      expect.soft(BattleTime.inst.passedTime).toBeGreaterThan(5000)
    }
    next.abort()
    if (outcome !== 'sees it run') {
      await tester.until(() => tester.sees('btnLeave'), 10_000)
      expect(BgWindow.inst.isShowing).toBe(false)
    }
    await battle.quit()
  },
)

it('a commentator whose line is cut as the match ends returns to the room', async () => {
  const { server, player } = client
  const battle = await commentate()
  for (const door of ['connector', 'battle'] as const) server.game.drop(player, door)
  winAtOnce(battle)
  await backToRoom(battle)
  await battle.quit()
})

it('a commentator who leaves a running match without a line finds his room when that is back, and not the match', async () => {
  const { tester, server, player } = client
  const battle = await commentate()
  server.game.faults.add({ at: 'connector:open', drop: true })
  server.game.drop(player)
  await tester.until(() => !MatchHandler.instance.isConnected())
  for (const name of ['settingBtn', 'btnExit', 'sureBtn']) await tester.tap(name)
  await tester.until(() => tester.sees('btnLeave'))
  await tester.wait(2000)
  expect([server.game.battles.has(player), ModuleMgr.moduleIsOpen(UIDefine.BattleModule)]).toEqual([false, false])
  battle.host.abort()
  await battle.quit()
})

it('a commentator gets a message if the match ends while it loads, and returns to the room', async () => {
  const { tester } = client
  await shareRoom('custom', 'btnEnter')
  MatchHandler.instance.applyCommentator()
  await tester.until(() => !MVCMgr.roomProxy.myRoomMemberVo)
  const battle = await startWithMate()
  await battle.until(() => battle.window !== undefined)
  battle.host.abort()
  await battle.until(() => tester.words().includes('该场比赛已结束'))
  await battle.until(() => !isLoadingScreenOpenOrOpening() && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule))
  await backToRoom(battle)
  await battle.quit()
})

it('a custom room starts with one player as a human and the other as the ghost', async () => {
  await shareRoom('custom', 'btnEnter')
  expect(await mate.matching('roomEntereSeatsByPos', { seatPos: 6 })).toMatchObject({ code: 0 })
  await client.tester.until(() => client.tester.sees('item6/nameTxt'))
  const battle = await startTogether()
  expect([battle.seat.roleType, battle.match.seatOf(mate.player.userID)?.hero.role.type]).toEqual([RoleType.HUMAN, RoleType.GHOST])
  for (const { hero, roleType, overTime } of battle.match.seats) if (roleType === RoleType.HUMAN && overTime === null) battle.match.life.eliminate(hero)
  await backToRoom(battle)
  await client.tester.until(() => client.tester.sees('item6/nameTxt'))
  await battle.quit()
})

it('spectators of a custom room wait, watch the running battle, and return to the room at its end', async () => {
  const { tester } = client
  await shareRoom('custom', 'btnEnter')
  await tester.tap('btnLook')
  await tester.reads('你成功进入了旁观者')
  const battle = await startWithMate()
  await battle.until(() => tester.sees('btnAudience'))
  expect(Number(tester.textOf('btnAudience'))).toBeGreaterThan(60)
  // Only half a minute is played, because the spectator watches the whole recording.
  battle.stalled = true
  await battle.until(() => secondsUntilWatching(MVCMgr.roomProxy, ServerTime.instance.getTimeStamp()) === 0, 140_000)
  battle.stalled = false
  battle.host.advance(900)
  await battle.wait(1000)
  await tester.tap('btnAudience')
  await battle.until(() => tester.sees('battleScene') && !isLoadingScreenOpenOrOpening())
  client.server.game.drop(client.player)
  await battle.wait(4000)
  expect([GlobalValue.isAudience, ModuleMgr.moduleIsOpen(UIDefine.RoomModule)]).toEqual([true, false])
  winAtOnce(battle)
  // What he sees is a minute old, but his friend wants to go on.
  await battle.until(() => tester.words().includes('这场打完了，大家正回到房间'))
  await mate.waitForPush('BATTLE_SETTLEMENT')
  await mate.matching('TeamRoomPrepare')
  await battle.until(() => tester.words().includes('大家都准备好了，等你开局'))
  await battle.until(() => CONTINUE_BUTTONS.some((names) => tester.sees(names)), 140_000)
  await backToRoom(battle)
})
