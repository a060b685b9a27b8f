/** The way from a room into a battle and back, over real sockets. */
import { afterEach, expect, test, vi } from 'vitest'
import { CustomizeType, GameModeID, KICK_TYPE, ONLINE_STATUS, RoleType, RoomState } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UNLOCK } from '#content/tables/rows/mode'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { web } from '#platform/net/web'
import type { Body } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import { combatLogOf } from '#server/battle/booking'
import { wonBy } from '#server/battle/modes/Standard'
import { seatInBattle } from '#server/battle/testing'
import { framesOf } from '#server/battle/tuning'
import { battleHostOf } from '#server/battles'
import { give, takeItems, updateUser } from '#server/belongings'
import type { LocalServer, ServerOptions } from '#server/index'
import { startLocalServer } from '#server/index'
import { TestClient } from '#server/testing'

const ports = headlessPorts()
const { clock } = ports
registerScene('empty', () => {})
app.boot(ports, 'empty')
for (const name of ['log', 'error', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})

let server: LocalServer
const logged: string[] = []
const lines: TestClient[] = []

async function start(options: ServerOptions = {}): Promise<void> {
  server = await startLocalServer({
    port: 0,
    isBare: false,
    battles: 'stepped',
    seed: 1,
    now: () => clock.wall(),
    log: (line) => logged.push(line),
    ...options,
  })
}

afterEach(async () => {
  for (const line of lines.splice(0)) line.stopListening()
  await server.close()
  expect(logged.splice(0)).toEqual([])
})

async function logIn(uid: string): Promise<TestClient> {
  const line = await TestClient.logIn(server, clock, uid)
  lines.push(line)
  return line
}

async function begin(...players: TestClient[]): Promise<void> {
  for (const line of players) await line.enter()
  for (const operation of ['readyOk', 'prepareBattle']) for (const line of players) await line.battle(operation)
  for (const line of players) await line.waitForPush('startBattle')
}

async function aloneInBattle(): Promise<[TestClient, BattleHost]> {
  await start()
  const line = await logIn('one')
  const host = seatInBattle(server.game, [{ player: line.player }], { quiet: true })
  await begin(line)
  return [line, host]
}

test('a hero walks, and the frames contain his position', async () => {
  const [line, host] = await aloneInBattle()
  const { uid, pos } = line.pushesOf('prepareStartBattle')[0].heroList[0]
  await line.battle('startMove', { pos, target: { x: pos.x + 200, y: pos.y }, rad: 0, id: 7 })
  host.inject('BATTLE_OPEN_SAFE_BOX')
  host.advance(10)
  expect(await line.waitForPush('BATTLE_BRO_FRAME', 10)).toEqual({ frameId: 10, heroPosList: [{ uid, x: expect.closeTo(pos.x + 68, 0), y: pos.y }] })
  expect(line.pushesOf('BATTLE_BRO_START_MOVE')).toMatchObject([{ heroUid: uid, id: 7 }])
  expect(line.pushesOf('BATTLE_OPEN_SAFE_BOX')).toHaveLength(1)
})

/** A player who has enough games not to be a novice, in a room. */
async function inRoom(uid: string, camp: RoleType, mode = GameModeID.free): Promise<TestClient> {
  const line = await logIn(uid)
  const humanStar = mode === GameModeID.customRoom ? UNLOCK.customRoom : 0
  line.player.userInfo.modeData[GameModeID.free] = { humanNomalCnt: 2, ghostNomalCnt: 2, humanStar }
  await line.area('matchHandler.createTeamRoom', { extra: { camp, mode } })
  return line
}

function hostOf({ player }: TestClient): BattleHost {
  return battleHostOf(player, server.game)!
}

function downAllHumans({ match }: BattleHost): void {
  const caster = match.seats.at(-1)!.hero
  for (const { hero } of match.campOf(RoleType.HUMAN)) match.life.hit(hero, 600, { caster, cause: {}, radian: 0 })
}

test('two rooms meet as human and ghost, are booked once, and can watch the record and play again', async () => {
  await start()
  const [human, ghost] = [await inRoom('one', RoleType.HUMAN), await inRoom('two', RoleType.GHOST)]
  const happened = vi.spyOn(server.game, 'emit')
  await human.matching('TeamRoomMatch')
  expect([await human.matching('TeamRoomCancelMatch'), await human.waitForPush('cancelMatch')]).toEqual([{ code: 0 }, {}])
  for (const line of [human, ghost]) await line.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  const host = hostOf(human)
  const { usersInfo } = await ghost.waitForPush('initUsersInfo')
  expect(usersInfo.map(({ userID, camp, showPos }: Body) => `${userID} ${camp}/${showPos}`).join()).toBe('10001 1/1,AI1 1/2,AI2 1/3,AI3 1/4,AI4 1/5,10002 2/1')
  expect([await ghost.matching('TeamRoomCancelMatch'), await ghost.matching('TeamRoomMatch')]).toMatchObject([{ code: 1 }, { code: 1 }])

  await begin(human, ghost)
  await human.battle('broadcastChannel', { channel: 2, desc: '你好', userID: '10002' })
  expect(await ghost.waitForPush('BATTLE_BRO_CHANNEL')).toMatchObject({ userID: '10001', desc: '你好' })
  host.match.quiet = true
  host.advance(900)
  downAllHumans(host)
  host.advance(100)
  const [lost, won] = [await human.waitForPush('BATTLE_SETTLEMENT'), await ghost.waitForPush('BATTLE_SETTLEMENT')]
  expect([lost.frameId, human.pushesOf('BATTLE_BRO_FRAME').length, await human.waitForPush('onKick')]).toEqual([901, 900, { reason: KICK_TYPE.GAME_OVER }])
  expect(lost.settlementData).toMatchObject({ newHumanStar: 0, newHumanStarScore: 40, dropList: { totalExp: 50, addMoney: 50 } })
  expect(won.settlementData).toMatchObject({ oldGhostStar: 0, newGhostStar: 1, oldRoleLevel: 1, newRoleLevel: 2, dropList: { totalExp: 130 } })
  expect([lost, won].map(({ userData }) => userData[10002].modeData[GameModeID.free].ghostStar)).toEqual([1, 1])
  expect(ghost.player.userInfo).toMatchObject({ isInBattle: false, money: 10_100, boxList: { 2: { id: 1 } }, modeData: { 2: { winCnt: 1, ghostNomalCnt: 3 } } })
  expect(happened.mock.calls.map(([, event]) => event)).toMatchObject([
    { type: 'finishCombat', result: 2 },
    { result: 1, knockDownCnt: 5 },
  ])

  const logEntries = async () => (await human.area('playerHandler.getUserCombatLog', { userID: '10001', label: 1 })).results
  expect(await logEntries()).toMatchObject([{ videoID: lost.videoID, mode: GameModeID.free, endTime: expect.any(Number) }])
  expect(server.game.records.get(String(lost.videoID))).toHaveLength(2)
  const { url } = await human.lobby('audienceTV.audienceTVHandler.getVideoUrl', { videoId: lost.videoID })
  await expect(web.getText(`${url}&id=2`)).resolves.toMatch(/^PK/)
  server.game.records.set('later', [new Uint8Array(1 << 27)])
  expect([server.game.records.get(String(lost.videoID)), (await logEntries())[0].endTime]).toEqual([undefined, undefined])
  expect([server.game.matchmaker.hosts.size, await human.matching('TeamRoomMatch')]).toEqual([0, { code: 0 }])
})

test('who starts the client anew while a match is being found ends the search of his room, and of no other', async () => {
  await start()
  const [gone, friend, staying] = [await inRoom('one', RoleType.HUMAN), await logIn('two'), await inRoom('three', RoleType.GHOST)]
  await friend.area('matchHandler.enterTeamRoom', { roomID: server.game.rooms.of(gone.player)!.roomID })
  await friend.matching('TeamRoomPrepare')
  for (const line of [gone, staying]) await line.matching('TeamRoomMatch')
  await logIn('one')
  await friend.waitForPush('cancelMatch')
  server.game.matchmaker.startDue()
  expect([hostOf(gone), hostOf(friend), hostOf(staying).match.seats.length]).toEqual([undefined, undefined, 6])
})

test('who loads the page anew while his friends wait for him keeps his seat, and can go to their match, also if another one is away by then', async () => {
  await start()
  const { game } = server
  const owner = await inRoom('one', RoleType.HUMAN)
  const friends = [await logIn('two'), await logIn('three')]
  const room = game.rooms.of(owner.player)!
  for (const friend of friends) {
    await friend.area('matchHandler.enterTeamRoom', { roomID: room.roomID })
    await friend.matching('TeamRoomPrepare')
  }
  await owner.matching('TeamRoomMatch')
  for (const [i, { player }] of friends.entries()) {
    game.drop(player)
    await owner.waitForPush('roomOffLine', i + 1)
    clock.spend(6000)
  }
  const anew = await logIn('two')
  await anew.waitForPush('SELECT_RECONNECT')
  expect([hostOf(anew), hostOf(friends[1]), room.members.has(anew.player), owner.pushesOf('cancelMatch')]).toEqual([hostOf(owner), hostOf(owner), true, []])
})

test('nobody is put into a match with somebody who has closed the page while it was being found; his friends wait for him for a moment only', async () => {
  await start()
  const { game } = server
  const [gone, friend, other] = [await inRoom('one', RoleType.HUMAN), await logIn('two'), await inRoom('three', RoleType.HUMAN)]
  await friend.area('matchHandler.enterTeamRoom', { roomID: game.rooms.of(gone.player)!.roomID })
  await friend.matching('TeamRoomPrepare')
  for (const line of [gone, other]) await line.matching('TeamRoomMatch')
  game.drop(gone.player)
  await friend.waitForPush('roomOffLine')
  game.matchmaker.startDue()
  const persons = (line: TestClient) => hostOf(line)?.match.seats.flatMap(({ isBot, userID }) => (isBot ? [] : userID))
  expect([persons(other), persons(friend)]).toEqual([[other.player.userID], undefined])
  clock.spend(10_000)
  game.matchmaker.startDue()
  expect([persons(friend), hostOf(gone)]).toEqual([[friend.player.userID], undefined])

  const alone = await inRoom('four', RoleType.HUMAN)
  await alone.matching('TeamRoomMatch')
  game.drop(alone.player)
  await clock.until(() => !game.isOnline(alone.player))
  clock.spend(10_000)
  game.matchmaker.startDue()
  expect([hostOf(alone), game.matchmaker.isSeeking(alone.player)]).toEqual([undefined, true])
})

test('who follows an invitation into a room that searches already comes along', async () => {
  await start()
  const { game } = server
  const [owner, friend] = [await inRoom('one', RoleType.HUMAN), await logIn('two')]
  await owner.matching('TeamRoomMatch')
  await friend.area('matchHandler.enterTeamRoom', { roomID: game.rooms.of(owner.player)!.roomID })
  game.matchmaker.startDue()
  expect(hostOf(owner)).toBeUndefined()
  // His client can only show the search when it has the room.
  await friend.matching('getTeamRoomInfo')
  await friend.waitForPush('startMatch')
  // Also once more, after he has lost his seat and come back.
  game.rooms.leave(friend.player)
  await friend.area('matchHandler.enterTeamRoom', { roomID: game.rooms.of(owner.player)!.roomID })
  await friend.matching('getTeamRoomInfo')
  await friend.waitForPush('startMatch', 2)
  game.matchmaker.startDue()
  expect([hostOf(friend), owner.pushesOf('startMatch').length]).toEqual([hostOf(owner), 1])
  expect(hostOf(owner).match.seats.filter(({ isBot }) => !isBot)).toHaveLength(2)
})

test('but nobody who is banned from matching', async () => {
  await start({ guest: 'manager' })
  const { game } = server
  const [owner, banned] = [await inRoom('one', RoleType.HUMAN), await logIn('two')]
  const join = () => banned.area('matchHandler.enterTeamRoom', { roomID: game.rooms.of(owner.player)!.roomID })
  game.matchmaker.enter(game.rooms.of(owner.player)!, owner.player)
  expect([await join(), game.rooms.of(banned.player)]).toMatchObject([{ code: 1 }, undefined])
  await owner.matching('TeamRoomCancelMatch')
  expect(await join()).toEqual({ code: 0 })
})

test('who joins a custom room during its match can go and watch, and sit down again, but nobody who plays', async () => {
  await start()
  const [owner, late] = [await inRoom('one', RoleType.HUMAN, GameModeID.customRoom), await logIn('two')]
  late.player.userInfo.modeData = owner.player.userInfo.modeData
  await owner.matching('TeamRoomMatch')
  await late.area('matchHandler.enterTeamRoom', { roomID: server.game.rooms.of(owner.player)!.roomID })
  expect([await late.matching('roomEnterAudienceSeats'), await owner.matching('roomEnterAudienceSeats')]).toMatchObject([{ code: 0 }, { code: 1 }])
  const sitDown = (line: TestClient, seatPos: number) => line.matching('roomEntereSeatsByPos', { seatPos })
  expect([await sitDown(late, 2), await sitDown(owner, 3)]).toMatchObject([{ code: 0 }, { code: 1 }])
})

test('an owner who only watches starts no search that waits for the only one on a seat, and can go on changing his room', async () => {
  await start()
  const { game } = server
  const [owner, friend] = [await inRoom('one', RoleType.HUMAN, GameModeID.customRoom), await logIn('two')]
  friend.player.userInfo.modeData = owner.player.userInfo.modeData
  await friend.area('matchHandler.enterTeamRoom', { roomID: game.rooms.of(owner.player)!.roomID })
  await friend.matching('TeamRoomPrepare')
  await owner.matching('roomEnterAudienceSeats')
  game.drop(friend.player)
  await owner.waitForPush('roomOffLine')
  expect([await owner.matching('TeamRoomMatch'), await owner.matching('selectMapID', { mapID: 4 })]).toMatchObject([{ code: 1 }, { code: 0 }])
})

test('a room that a manager dissolves while it searches gets no match', async () => {
  await start()
  const line = await inRoom('one', RoleType.HUMAN)
  await line.matching('TeamRoomMatch')
  server.game.rooms.dissolve(server.game.rooms.of(line.player)!)
  await line.waitForPush('leaveRoom')
  server.game.matchmaker.startDue()
  expect([line.pushesOf('cancelMatch').length, hostOf(line)]).toEqual([1, undefined])
})

test('who starts the client anew during the match of his room, or leaves it when he is out, keeps his seat, and the others see who still plays', async () => {
  await start()
  const [owner, guest, late] = [await inRoom('one', RoleType.HUMAN), await logIn('two'), await logIn('three')]
  const room = server.game.rooms.of(owner.player)!
  const join = (line: TestClient) => line.area('matchHandler.enterTeamRoom', { roomID: room.roomID })
  await join(guest)
  await guest.matching('TeamRoomPrepare')
  await owner.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  await join(late)
  const seen = async () => (await late.matching('getTeamRoomInfo')).roomInfo.userArr.map(({ gameStatus = 1, lineStatus = 1 }) => [gameStatus, lineStatus])
  await begin(owner, guest)
  const host = hostOf(owner)
  host.match.quiet = true

  server.game.drop(owner.player)
  await late.waitForPush('roomOffLine')
  const anew = await logIn('one')
  await anew.waitForPush('SELECT_RECONNECT')
  host.match.life.eliminate(host.match.seatOf(guest.player.userID)!.hero)
  await guest.area('matchHandler.exitTeamRoom')
  host.advance(1)
  await guest.waitForPush('BATTLE_SETTLEMENT')
  expect([room.owner, hostOf(guest), room.members.get(guest.player)?.status]).toEqual([owner.player, undefined, RoomState.noReady])
  const [free, playing] = [1, 2].map((gameStatus) => [gameStatus, ONLINE_STATUS.ON])
  expect(await seen()).toEqual([playing, free, free])

  // Whoever gives up a running match gives up the room with it.
  await anew.area('playerHandler.selectReconnect', { isReconnect: 2 })
  expect([room.owner, hostOf(anew)]).toEqual([guest.player, undefined])
})

test('who has gone ahead to his room can choose another role there, though the other room still plays', async () => {
  await start()
  const [human, ghost] = [await inRoom('one', RoleType.HUMAN), await inRoom('two', RoleType.GHOST)]
  for (const line of [human, ghost]) await line.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  await begin(human, ghost)
  const host = hostOf(ghost)
  host.match.quiet = true
  const choose = () => human.area('matchHandler.selectRole', { roleID: 102, skinID: 10201 })
  expect(await choose()).toMatchObject({ code: 1 })
  host.match.life.eliminate(host.match.seatOf(human.player.userID)!.hero)
  await human.area('matchHandler.exitTeamRoom')
  host.advance(1)
  expect([await choose(), hostOf(ghost), server.game.rooms.of(ghost.player)!.info.videoID]).toEqual([{ code: 0 }, host, host.match.plan.battleID])
})

test('a room starts matching only if its owner asks for it and everybody is ready; while too many matches run, it waits', async () => {
  await start({ maxMatches: 1 })
  const [owner, guest, late] = [await inRoom('one', RoleType.HUMAN), await logIn('two'), await inRoom('three', RoleType.GHOST)]
  const room = server.game.rooms.of(owner.player)!
  await guest.area('matchHandler.enterTeamRoom', { roomID: room.roomID })
  expect([await guest.matching('TeamRoomMatch'), await owner.matching('TeamRoomMatch')]).toMatchObject([{ code: 1 }, { code: 1 }])
  room.update(guest.player, { status: RoomState.ready })
  await owner.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  await late.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  expect([server.game.matchmaker.isSeeking(late.player), hostOf(late)]).toEqual([true, undefined])
  // Whoever is tired of waiting may go.
  clock.spend(4000)
  expect([await late.area('matchHandler.exitTeamRoom'), await late.waitForPush('cancelMatch')]).toEqual([{ code: 0 }, {}])
  await late.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.GHOST, mode: GameModeID.free } })
  await late.matching('TeamRoomMatch')
  // The second player never arrives: the host waits for a while, and then a bot plays for him.
  hostOf(guest).advance(20_000)
  server.game.matchmaker.startDue()
  expect(hostOf(late).match.seats).toHaveLength(6)
  expect([room.members.get(guest.player)?.status, guest.player.userInfo.modeData[2].totalGameCnt]).toEqual([RoomState.noReady, 1])
})

test('thirty people who start alone get five matches, and no more run at once', async () => {
  await start({ maxMatches: 5 })
  const { game } = server
  const seats = Array.from({ length: 36 }, (_, i) => (i % 6 === 5 ? RoleType.GHOST : RoleType.HUMAN))
  const lines = await Promise.all(seats.map((camp, i) => inRoom(`one of many ${i}`, camp)))
  for (const line of lines.slice(0, 30)) await line.matching('TeamRoomMatch')
  game.matchmaker.startDue()
  for (const line of lines.slice(30)) await line.matching('TeamRoomMatch')
  game.matchmaker.startDue()
  const persons = [...game.matchmaker.hosts].map(({ match }) => match.seats.filter(({ isBot }) => !isBot).length)
  expect([persons, game.matchmaker.isSeeking(lines[30].player)]).toEqual([[6, 6, 6, 6, 6], true])
  hostOf(lines[0]).abort()
  game.matchmaker.startDue()
  expect(hostOf(lines[30]).match.seats.every(({ isBot }) => !isBot)).toBe(true)
})

test('an error while a match is made ends the search of its rooms, and of no others', async () => {
  await start()
  const { game } = server
  const [bad, mate, other] = [await inRoom('one', RoleType.HUMAN), await inRoom('two', RoleType.GHOST), await inRoom('three', RoleType.GHOST)]
  for (const line of [bad, mate, other]) await line.matching('TeamRoomMatch')
  // No push about this seat can be written.
  game.rooms.of(bad.player)!.update(bad.player, { microphoneStatus: 1n as unknown as number })
  game.matchmaker.startDue()
  for (const line of [bad, mate]) await line.waitForPush('cancelMatch')
  expect([logged.splice(0).length, hostOf(bad), hostOf(mate), hostOf(other).match.seats.length, game.matchmaker.hosts.size]).toEqual([
    1,
    undefined,
    undefined,
    6,
    1,
  ])
  expect(await mate.matching('TeamRoomMatch')).toEqual({ code: 0 })
})

test('a match whose record cannot be written goes on to its results', async () => {
  const [line, host] = await aloneInBattle()
  host.match.seats[0].card.userName = '长'.repeat(30_000)
  host.advance(2000)
  expect([logged.splice(0).length, host.match.frameId]).toEqual([1, 2000])
  downAllHumans(host)
  host.advance(100)
  await line.waitForPush('BATTLE_SETTLEMENT')
  const { results } = await line.area('playerHandler.getUserCombatLog', { userID: line.player.userID, label: 1 })
  expect([results.length, results[0].endTime]).toEqual([1, undefined])
})

test.each(['loses the line', 'loads the page anew', 'is back before it is over'])(
  'who leaves as the last one when he is out, and %s while the rest is played, gets his results when he is back',
  async (mishap) => {
    const [line, host] = await aloneInBattle()
    const { game } = server
    let rest: Iterator<void> | undefined
    vi.spyOn(game.background, 'inSlices').mockImplementation(async (_what, steps) => {
      rest = steps
    })
    const play = (frames: number) => {
      for (let i = 0; i < frames && !rest!.next().done; i++);
    }
    host.match.life.eliminate(host.match.seats[0].hero)
    await line.area('matchHandler.exitTeamRoom')
    host.advance(1)
    play(50)
    host.match.forceOutcome({ teamResult: wonBy(RoleType.HUMAN), winners: host.match.campOf(RoleType.HUMAN) })
    if (mishap === 'loads the page anew') await logIn('one')
    const back = lines.at(-1)!
    game.drop(line.player, 'battle')
    await clock.until(() => !game.isOnline(line.player, 'battle'))
    if (mishap !== 'is back before it is over') play(9999)
    await back.area('playerHandler.selectReconnect', { isReconnect: 1 })
    await back.enter('loginBattle')
    await back.battle('getBattleData')
    play(9999)
    expect(await back.waitForPush('BATTLE_SETTLEMENT')).toMatchObject({ battleStatus: 6, userData: { 10001: { result: 1 } } })
    expect([hostOf(back), back.pushesOf('BATTLE_BRO_FRAME').length < 10, line.player.userInfo.modeData[2].totalGameCnt]).toEqual([undefined, true, 1])
  },
)

test('who loads the page anew before the match has begun sees its opening, too', async () => {
  await start()
  const [line, mate] = [await logIn('one'), await logIn('two')]
  seatInBattle(server.game, [{ player: line.player }, { player: mate.player }])
  for (const one of [line, mate]) await one.enter()
  for (const operation of ['readyOk', 'prepareBattle']) await mate.battle(operation)
  const anew = await logIn('one')
  await anew.area('playerHandler.selectReconnect', { isReconnect: 1 })
  await anew.enter('loginBattle')
  for (const operation of ['getBattleData', 'readyOk']) await anew.battle(operation)
  expect([await anew.waitForPush('allLoadOk'), anew.pushesOf('startBattle')]).toEqual([{}, []])
  await anew.battle('prepareBattle')
  await anew.waitForPush('startBattle')
})

test('members see the new look of another one; an owner who is away leaves the room to them meanwhile, and loses his seat if he stays away', async () => {
  await start()
  const [owner, guest] = [await inRoom('one', RoleType.HUMAN), await logIn('two')]
  const room = server.game.rooms.of(owner.player)!
  await guest.area('matchHandler.enterTeamRoom', { roomID: room.roomID })
  await owner.area('playerHandler.changeUserInfo', { sex: 2 })
  await owner.area('frameHandler.setFrame', { id: owner.player.userInfo.headFrameID })
  expect([await guest.waitForPush('msgUpdateRoomUserData', 2), room.info.userArr[0].sex]).toEqual([{ userID: '10001', headFrameID: 1 }, 2])
  updateUser(owner.player, { modeData: { [GameModeID.match5v1]: { humanStar: 9 } } }, server.game)
  expect(await guest.waitForPush('enterGameSeats')).toMatchObject({ userInfo: { userID: '10001', humanStar: 9 } })

  server.game.drop(owner.player)
  expect([await guest.waitForPush('roomOwnerInfo'), room.owner]).toEqual([{ userID: '10002' }, guest.player])
  // As after a match.
  room.setStatus(owner.player, RoomState.noReady)
  expect(server.game.matchmaker.objectionTo(room, guest.player)).toBeUndefined()
  clock.spend(110_000)
  await guest.matching('TeamRoomPrepare')
  expect(room.members.has(owner.player)).toBe(true)
  server.game.rooms.resume(owner.player)
  expect([await guest.waitForPush('roomOwnerInfo', 2), room.owner]).toEqual([{ userID: '10001' }, owner.player])
  server.game.rooms.setLine(owner.player, ONLINE_STATUS.OFF)
  clock.spend(70_000)
  // That the other one's line breaks for a moment doesn't keep it for him.
  for (const status of [ONLINE_STATUS.OFF, ONLINE_STATUS.ON]) server.game.rooms.setLine(guest.player, status)
  clock.spend(60_000)
  await guest.matching('TeamRoomCancelPrepare')
  expect(room.members.has(owner.player)).toBe(false)
})

test('whoever joins an owner who is away, or comes back before him, can begin', async () => {
  await start()
  const { game } = server
  const [owner, guest] = [await inRoom('one', RoleType.HUMAN), await logIn('two')]
  const room = game.rooms.of(owner.player)!
  game.rooms.setLine(owner.player, ONLINE_STATUS.OFF)
  await guest.area('matchHandler.enterTeamRoom', { roomID: room.roomID })
  expect(game.matchmaker.objectionTo(room, guest.player)).toBeUndefined()
  game.rooms.setLine(owner.player, ONLINE_STATUS.ON)
  room.setStatus(owner.player, RoomState.noReady)
  for (const { player } of [guest, owner]) game.rooms.setLine(player, ONLINE_STATUS.OFF)
  game.rooms.setLine(guest.player, ONLINE_STATUS.ON)
  expect(game.matchmaker.objectionTo(room, guest.player)).toBeUndefined()
})

test('who owns the room while he is in the lobby hears of it, and when the others are ready', async () => {
  await start()
  const [owner, next, friend] = [await inRoom('one', RoleType.HUMAN), await logIn('two'), await logIn('three')]
  const { roomID } = server.game.rooms.of(owner.player)!
  for (const line of [next, friend]) await line.area('matchHandler.enterTeamRoom', { roomID })
  await next.matching('pauseRoom')
  server.game.drop(owner.player)
  await next.waitForPush('tipConfirm')
  await friend.matching('TeamRoomPrepare')
  await next.waitForPush('tipConfirm', 2)
  expect(next.pushesOf('tipConfirm').map(({ content }) => content)).toEqual(['你已成为新房主', '大家都准备好了，等你开局'])
})

test('after a match those who played are not ready any more, also for a member who came meanwhile and is', async () => {
  await start()
  const [owner, guest, late] = [await inRoom('one', RoleType.HUMAN), await logIn('two'), await logIn('three')]
  const { roomID } = server.game.rooms.of(owner.player)!
  await guest.area('matchHandler.enterTeamRoom', { roomID })
  await guest.matching('TeamRoomPrepare')
  await owner.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  await late.area('matchHandler.enterTeamRoom', { roomID })
  expect(await late.matching('TeamRoomPrepare')).toEqual({ code: 0 })
  const shown = new Map(server.game.rooms.find(roomID)!.info.userArr.map(({ userID, status }) => [userID, status]))
  await begin(owner, guest)
  hostOf(owner).abort()
  await late.waitForPush('roomCancelPrepare', 2)
  for (const { userID } of late.pushesOf('roomCancelPrepare')) shown.set(userID, RoomState.noReady)
  expect([...shown.values()]).toEqual([RoomState.noReady, RoomState.noReady, RoomState.ready])
})

test('a member who has joined a room that ends with its match gets a push about that', async () => {
  await start()
  const [owner, friend] = [await logIn('one'), await logIn('two')]
  const clientData = { matchUserId: owner.player.userID }
  await owner.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, mode: GameModeID.free, clientData } })
  await owner.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  await friend.area('matchHandler.enterTeamRoom', { roomID: server.game.rooms.of(owner.player)!.roomID })
  hostOf(owner).abort()
  expect(await friend.waitForPush('leaveRoom')).toEqual({ userID: friend.player.userID })
  expect([owner.pushesOf('leaveRoom'), server.game.rooms.of(friend.player)]).toEqual([[], undefined])
})

test('a match brings back a member who has gone to the lobby, and nobody can join another room while it is being made', async () => {
  await start()
  const [owner, guest, other] = [await inRoom('one', RoleType.HUMAN), await logIn('two'), await inRoom('three', RoleType.HUMAN)]
  const room = server.game.rooms.of(owner.player)!
  await guest.area('matchHandler.enterTeamRoom', { roomID: room.roomID })
  await guest.matching('TeamRoomPrepare')
  await guest.matching('pauseRoom')
  // What he puts on there, his seat wears, too.
  give(guest.player, { skinList: [{ id: 10102, day: 1 }] }, server.game)
  await guest.area('playerHandler.setUseSkinID', { roleID: 101, skinID: 10102 })
  expect(await owner.waitForPush('updateSelectRole')).toMatchObject({ userID: guest.player.userID, skinID: 10102 })
  // A role that he sends to the gym doesn't take his seat.
  expect(await guest.area('matchHandler.selectRole', { roleID: 102, skinID: 10201 })).toEqual({ code: 0 })
  expect(room.members.get(guest.player)?.roleID).toBe(101)
  await owner.matching('TeamRoomMatch')
  expect([await guest.waitForPush('msgUpdateRoomUserData', 2), await guest.matching('pauseRoom')]).toMatchObject([{ pauseStatus: 0 }, { code: 1 }])
  const elsewhere = { roomID: server.game.rooms.of(other.player)!.roomID, extra: { camp: RoleType.HUMAN, mode: GameModeID.free } }
  for (const way of ['enterTeamRoom', 'createTeamRoom', 'exitTeamRoom'])
    expect(await guest.area(`matchHandler.${way}`, elsewhere), way).toMatchObject({ code: 1 })
  await owner.matching('TeamRoomCancelMatch')
  expect([await guest.matching('pauseRoom'), room.members.get(guest.player)?.pauseStatus]).toEqual([{ code: 0 }, 1])
})

test('a scroll that a player wears is shown on the loading screen and in the battle', async () => {
  await start()
  const line = await logIn('one')
  line.player.userInfo.emakiFrameID = 12_001
  seatInBattle(server.game, [{ player: line.player }])
  await line.enter()
  const [{ usersInfo }, { userList }] = [await line.waitForPush('initUsersInfo'), await line.waitForPush('prepareStartBattle')]
  expect([usersInfo, userList].map((users) => users.find(({ userID }: Body) => userID === '10001').emakiFrameID)).toEqual([12_001, 12_001])
})

test('what a player has chosen for himself and for a role works in the battle: looks, equipment and skin', async () => {
  await start()
  const line = await logIn('one')
  const { moveFx, honorTip, hallwayFx } = CustomizeType
  give(line.player, { itemList: [{ id: 4013, amount: 1 }] }, server.game)
  const { rid } = line.player.userInfo.packData.find(({ id }: Body) => id === 4013)
  line.player.userInfo.useCustomize = { [honorTip]: 7040 }
  // The last one was chosen when roles still had their own.
  Object.assign(line.player.userInfo.roleData[101], { useCustomize: { [moveFx]: 7010, [hallwayFx]: 7030 }, equipList: { 3: rid } })
  const { match } = seatInBattle(server.game, [{ player: line.player, roleId: 101, skinId: 10102 }])
  await line.enter()
  const { userList, heroList } = await line.waitForPush('prepareStartBattle')
  expect([heroList[0].useCustomize, userList[0].useCustomize]).toEqual(Array(2).fill({ [moveFx]: 7010, [honorTip]: 7040 }))
  expect(heroList[0].attribs).toMatchObject({ moveSpeed: 200, runSpeed: 282, fanScope: 500 })
  const lent = match.heroes.spawn(match.seats[0], heroList[0].pos, { roleId: 119, skinId: 11901, roleType: RoleType.HUMAN })
  expect(lent.attribs).toMatchObject({ runSpeed: 280, fanScope: 470 })
})

test('"random use" draws another of the effects that a player owns for each battle', async () => {
  await start()
  const { player } = await logIn('one')
  const { reviveFx } = CustomizeType
  Object.assign(player.userInfo, { haveCustomize: { [reviveFx]: { 7060: { forever: 1 } } }, randomCustomize: { [reviveFx]: 1 } })
  const drawn = Array.from({ length: 9 }, (_, seed) => {
    const host = seatInBattle(server.game, [{ player }], { seed })
    host.abort()
    return host.match.seats[0].card.useCustomize[reviveFx]
  })
  expect(new Set(drawn)).toEqual(new Set([1, 7060]))
})

test('a trial waits for a player who loads for long, while he is connected', async () => {
  await start()
  const line = await logIn('one')
  const host = seatInBattle(server.game, [{ player: line.player }], { battleType: TypeDefine.BATTLE_TYPE_ATGUIDE, taskId: 1 })
  await line.enter()
  host.advance(9000)
  expect([hostOf(line), line.pushesOf('startBattle')]).toEqual([host, []])
  for (const operation of ['readyOk', 'prepareBattle']) await line.battle(operation)
  await line.waitForPush('startBattle')
  server.game.drop(line.player, 'battle')
  await clock.until(() => host.match.seats[0].awaySince !== null)
  host.advance(9000)
  expect(hostOf(line)).toBeUndefined()
})

test.each([
  ['who plays with computer players only has five minutes to load', 290_000],
  ['a friend who wants to watch waits for a minute at most', 40_000],
])('%s', async (who, patience) => {
  await start()
  const [line, friend] = [await inRoom('one', RoleType.HUMAN, GameModeID.customRoom), await logIn('two')]
  friend.player.userInfo.modeData = line.player.userInfo.modeData
  if (who.includes('friend')) {
    await friend.area('matchHandler.enterTeamRoom', { roomID: server.game.rooms.of(line.player)!.roomID })
    await friend.matching('roomEnterAudienceSeats')
  }
  await line.matching('TeamRoomMatch')
  await line.enter()
  const host = hostOf(line)
  const isRunning = [patience, 60_000].map((ms) => {
    host.advance(framesOf(ms))
    return host.match.startTime > 0
  })
  expect(isRunning).toEqual([false, true])
})

test('a prop that is carried into a match leaves the bag, and the last one also the seat in the room', async () => {
  await start()
  const line = await inRoom('one', RoleType.HUMAN)
  const stackOf = () => line.player.userInfo.packData.find(({ id }: Body) => id === 801)
  takeItems(line.player, 801, stackOf().amount - 2, server.game)
  await line.area('matchHandler.selectItem', { itemList: [{ rid: stackOf().rid }] })
  for (const left of [1, undefined]) {
    await line.matching('TeamRoomMatch')
    server.game.matchmaker.startDue()
    const host = hostOf(line)
    expect([host.match.seatOf(line.player.userID)?.bags.item[0]?.row.id, stackOf()?.amount]).toEqual([801, left])
    host.abort()
    host.advance(100)
  }
  expect(server.game.rooms.of(line.player)?.members.get(line.player)?.itemList).toEqual([])
})

test.each(['entry', 'readyOk', 'prepareBattle', 'playing'])('a connection that is cut after %s leads back into the battle', async (step) => {
  await start()
  const [line, other] = [await logIn('one'), await logIn('two')]
  const host = seatInBattle(server.game, [{ player: line.player }, { player: other.player }], { quiet: true })
  const steps = ['entry', 'readyOk', 'prepareBattle']
  const take = (one: TestClient, operation: string) => (operation === 'entry' ? one.enter() : one.battle(operation))
  const done = steps.slice(0, steps.indexOf(step) + 1 || undefined)
  for (const operation of done) for (const one of operation === step ? [line] : [line, other]) await take(one, operation)
  host.advance(20)
  server.game.drop(line.player, 'battle')
  await line.waitForPush('close')
  await clock.until(() => host.match.seats[0].awaySince !== null)
  for (const operation of steps.slice(done.length - 1).filter(() => step !== 'playing')) await take(other, operation)
  host.advance(1500)
  expect(host.match.seats[0].isTakenOver).toBe(true)

  line.received.length = 0
  await line.area('playerHandler.selectReconnect', { isReconnect: 1 })
  await line.waitForPush('LOGIN_BATTLE')
  expect(await line.enter('loginBattle')).toMatchObject({ code: 0, loadData: { usersInfo: { length: 6 } } })
  host.advance(5)
  const { battleData } = await line.battle('getBattleData')
  host.advance(2)
  await line.waitForPush('BATTLE_BRO_FRAME', 2)
  expect(line.pushesOf('BATTLE_BRO_FRAME').map(({ frameId }) => frameId - battleData.frameId)).toEqual([1, 2])
})

test('leaving costs credit; an eliminated player who leaves as the last one shares the result to which the match is played', async () => {
  await start()
  const [fleeing, fallen] = [await logIn('one'), await logIn('two')]
  const host = seatInBattle(server.game, [{ player: fleeing.player }, { player: fallen.player }])
  await begin(fleeing, fallen)
  expect(await fleeing.area('matchHandler.exitTeamRoom')).toEqual({ code: 0 })
  expect([await fleeing.waitForPush('onKick'), fleeing.pushesOf('leaveRoom')]).toEqual([{ reason: KICK_TYPE.GAME_OVER }, []])

  host.advance(10)
  host.match.life.eliminate(host.match.seats[1].hero)
  host.match.after(1000, () => host.match.forceOutcome({ teamResult: { 1: 1, 2: 2 }, winners: host.match.campOf(RoleType.HUMAN) }))
  await fallen.area('matchHandler.exitTeamRoom')
  host.advance(40)
  await fallen.waitForPush('onKick')
  expect(fallen.pushesOf('BATTLE_SETTLEMENT')).toMatchObject([{ battleStatus: 6, frameId: 12, userData: { 10002: { result: 1 } } }])
  expect([fallen.pushesOf('BATTLE_BRO_FRAME').length, server.game.matchmaker.hosts.size]).toEqual([11, 0])
  expect([fleeing, fallen].map(({ player }) => player.userInfo)).toMatchObject([
    { creditScore: 98, credit: { escapeCnt: 1 }, money: 10_000, modeData: { 2: { totalGameCnt: 1, humanStarScore: 0 } } },
    { creditScore: 100, money: 10_100, modeData: { 2: { totalGameCnt: 1, completeGameCnt: 1 } } },
  ])
})

test('who leaves after his elimination while a mate plays on has his own results at once, is watched in his next match, and shares the victory', async () => {
  await start()
  const [fallen, mate, viewer] = [await logIn('one'), await logIn('two'), await logIn('three')]
  const host = seatInBattle(server.game, [{ player: fallen.player }, { player: mate.player }], { quiet: true })
  await begin(fallen, mate)
  host.match.life.eliminate(host.match.seats[0].hero)
  await fallen.area('matchHandler.exitTeamRoom')
  host.advance(40)
  await fallen.waitForPush('onKick')
  expect(fallen.pushesOf('BATTLE_SETTLEMENT')).toMatchObject([{ battleStatus: 4, settlementUserID: '10001', teamResult: {} }])
  expect([host.match.outcome, hostOf(mate), fallen.player.userInfo.modeData[GameModeID.free]?.totalGameCnt]).toEqual([null, host, undefined])
  await fallen.area('audienceTVHandler.enterAudienceTVRoom', { audienceUserID: '10002' })
  expect(await mate.waitForPush('BATTLE_UPDATE_AUDIENCE_NUM')).toEqual({ audienceNum: 1 })

  const next = seatInBattle(server.game, [{ player: fallen.player }], { quiet: true })
  const watch = () => viewer.area('audienceTVHandler.enterAudienceTVRoom', { audienceUserID: '10001' })
  const whileLoading = await watch()
  await begin(fallen)
  expect([whileLoading, await watch()]).toMatchObject([{ code: 1 }, { data: { videoId: next.match.plan.battleID } }])

  host.match.forceOutcome({ teamResult: wonBy(RoleType.HUMAN), winners: host.match.campOf(RoleType.HUMAN) })
  host.advance(1)
  await mate.waitForPush('BATTLE_SETTLEMENT')
  const won = { money: 10_100, modeData: { 2: { totalGameCnt: 1, winCnt: 1, winningStreakCnt: 1, humanStar: 1 } } }
  expect([fallen, mate].map(({ player }) => player.userInfo)).toMatchObject([won, won])
  expect([battleHostOf(fallen.player, server.game), combatLogOf(fallen.player)[0].misc.users[0]]).toMatchObject([next, { result: 1 }])
})

test.each<[string, Body, battleType: number, games: number | undefined]>([
  ["a novice's room", { mode: GameModeID.free }, TypeDefine.BATTLE_TYPE_NOVICEHUMAN, 1],
  ['a try of a role', { mode: GameModeID.match5v1, battleType: 7, tryRoleID: 111 }, TypeDefine.BATTLE_TYPE_TRY_TO_PLAY, undefined],
])('%s matches at once, and is gone after its battle', async (_name, wish, battleType, games) => {
  await start()
  const line = await logIn('one')
  await line.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, ...wish } })
  await line.matching('TeamRoomMatch')
  const host = hostOf(line)
  await begin(line)
  expect(line.pushesOf('prepareStartBattle')).toMatchObject([{ battleType, mode: GameModeID.free, heroList: { 0: { roleId: wish.tryRoleID ?? 101 } } }])
  downAllHumans(host)
  host.advance(100)
  expect([await line.waitForPush('onKick'), await line.matching('getTeamRoomInfo')]).toMatchObject([{ reason: KICK_TYPE.GAME_OVER }, { code: 1 }])
  expect(line.player.userInfo.modeData[GameModeID.free]?.humanNomalCnt).toBe(games)
})

test('who plays and signs in on another device gets the results there', async () => {
  const [line, host] = await aloneInBattle()
  const other = await logIn('one')
  expect(await line.battle('stopMove')).not.toMatchObject({ code: 0 })
  host.match.forceOutcome({ teamResult: wonBy(RoleType.HUMAN), winners: [] })
  host.advance(1)
  await other.area('playerHandler.selectReconnect', { isReconnect: 1 })
  await other.enter('loginBattle')
  for (const operation of ['readyOk', 'getBattleData']) await other.battle(operation)
  await other.waitForPush('BATTLE_SETTLEMENT')
  expect(line.pushesOf('BATTLE_SETTLEMENT')).toEqual([])
})

test('who is away when his match ends can return to its results for a minute; then he hears in the lobby that there is nothing to return to', async () => {
  const [line, host] = await aloneInBattle()
  host.match.quiet = false
  server.game.drop(line.player, 'battle')
  await clock.until(() => host.match.seats[0].awaySince !== null)
  host.advance(300)
  expect(host.match.snapshot().userList[0].isAiTakeOver).toBe(1)
  host.match.life.eliminate(host.match.seats[0].hero)
  expect(host.match.snapshot().userList[0].isAiTakeOver).toBe(0)
  host.abort()
  host.advance(1700)
  expect([hostOf(line), line.pushesOf('BATTLE_OVER')]).toEqual([host, []])
  host.advance(100)
  expect([await line.waitForPush('BATTLE_OVER'), line.pushesOf('BATTLE_SETTLEMENT'), hostOf(line)]).toEqual([{}, [], undefined])
})

test("a tutorial's steps change life and place in practice only", async () => {
  await start()
  const line = await logIn('one')
  const steps: Body[] = [
    { oper: 'setHpByGuide', args: { hp: 300 } },
    { oper: 'setHeroPosByGuide', args: { pos: { x: 700, y: 800 } } },
    { oper: 'createKeyByClient', args: { color: 1 } },
  ]
  const codes = async (wish: Body) => {
    await line.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, ...wish } })
    await line.matching('TeamRoomMatch')
    await begin(line)
    const { hero } = hostOf(line).match.seatOf(line.player.userID)!
    const replies: Body[] = []
    for (const step of steps) replies.push(await line.battle('guideHandle', { ...step, userID: line.player.userID }, 'battleGuideHandler'))
    const after = [hero.attribs.hp, hero.pos]
    await line.area('matchHandler.exitTeamRoom')
    return [replies.map(({ code }) => code), after]
  }
  expect(await codes({ mode: GameModeID.match5v1, battleType: 7, tryRoleID: 111 })).toEqual([
    [0, 0, 1],
    [300, { x: 700, y: 800 }],
  ])
  expect(await codes({ mode: GameModeID.free })).toEqual([
    [1, 1, 1],
    [600, expect.not.objectContaining({ x: 700, y: 800 })],
  ])
})

test('after his first two matches a newcomer is invited by computer players, who chat and begin', async () => {
  await start({ guest: 'human' })
  const line = await logIn('one')
  await line.area('matchHandler.triggerNewPlayerAIInvite')
  const { roomID } = await line.waitForPush('MSG_INVITE')
  await line.area('matchHandler.enterTeamRoom', { roomID, extra: {} })
  const { roomInfo } = await line.matching('getTeamRoomInfo')
  expect(roomInfo).toMatchObject({ isHumanNewPlayerAIRoom: true, ownerUserID: line.player.userID })
  expect(roomInfo.userArr.map(({ userID }: Body) => userID.slice(0, 2))).toEqual(expect.arrayContaining(['AI', 'AI']))
  expect(line.player.userInfo).toMatchObject({ newAIInviteTimes: 1, recNewAIInvite: 1 })

  await line.area('matchHandler.newPlayerAIScenarioFinish')
  server.game.matchmaker.startDue()
  expect(hostOf(line).match.plan.battleType).toBe(TypeDefine.BATTLE_TYPE_NORMAL)
})

test('the last person whose team falls in the battleground gets final results, and the whole record', async () => {
  await start()
  const line = await logIn('one')
  const host = seatInBattle(server.game, [{ player: line.player }], { battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND, mode: GameModeID.battleground })
  await begin(line)
  host.advance(20)
  for (const { hero } of host.match.campOf(1)) host.match.life.eliminate(hero)
  host.advance(1)
  const { frameId, battleStatus, teamRank, videoID } = await line.waitForPush('BATTLE_SETTLEMENT')
  expect([frameId, line.pushesOf('BATTLE_USER_GAME_OVER').length, battleStatus, Object.values(teamRank).sort()]).toEqual([22, 2, 6, [1, 2, 3, 4, 5, 6]])
  expect([server.game.records.get(String(videoID))?.length, combatLogOf(line.player)[0]]).toMatchObject([expect.any(Number), { videoID }])
})

test('in the battleground, nobody whose team has fallen is ready for the next match', async () => {
  await start()
  const [owner, guest, other] = [await logIn('one'), await logIn('two'), await logIn('three')]
  for (const { player } of [owner, guest, other]) player.userInfo.modeData = { [GameModeID.free]: { humanStar: UNLOCK.battleground } }
  const extra = { camp: RoleType.HUMAN, mode: GameModeID.battleground, battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND }
  for (const line of [owner, other]) await line.area('matchHandler.createTeamRoom', { extra })
  const room = server.game.rooms.of(owner.player)!
  await guest.area('matchHandler.enterTeamRoom', { roomID: room.roomID })
  await guest.matching('TeamRoomPrepare')
  for (const line of [owner, other]) await line.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  await begin(owner, guest, other)
  const host = hostOf(other)
  host.match.quiet = true
  host.advance(20)
  for (const { hero } of host.match.campOf(host.match.seatOf(guest.player.userID)!.camp)) host.match.life.eliminate(hero)
  host.advance(2)
  expect([hostOf(guest), hostOf(other), room.members.get(guest.player)?.status]).toEqual([undefined, host, RoomState.noReady])
})

test('a mode that is still locked takes nobody, as host or as guest; trials and first matches ask for it all the same', async () => {
  await start()
  const [host, beginner] = [await inRoom('one', RoleType.HUMAN), await logIn('two')]
  const create = (line: TestClient, more: Body = {}) =>
    line.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, mode: GameModeID.match5v1, ...more } })
  const locked = { code: 1, errMsg: '未开启段位赛模式' }
  expect(await create(host)).toMatchObject(locked)
  host.player.userInfo.modeData[GameModeID.free].ghostStar = UNLOCK.match5v1
  expect(await create(host)).toMatchObject({ code: 0 })
  const { roomID } = server.game.rooms.of(host.player)!
  expect(await beginner.area('matchHandler.enterTeamRoom', { roomID })).toMatchObject(locked)
  for (const more of [{ battleType: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY }, { clientData: { matchUserId: beginner.player.userID } }])
    expect(await create(beginner, more)).toMatchObject({ code: 0 })
})

test('who has unlocked ranked matches with one side plays his first one with the other, too', async () => {
  await start()
  const line = await logIn('one')
  line.player.userInfo.modeData[GameModeID.free] = { humanNomalCnt: 9, humanStar: UNLOCK.match5v1 }
  await line.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.GHOST, mode: GameModeID.match5v1 } })
  await line.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  expect(hostOf(line).match.plan).toMatchObject({ mode: GameModeID.match5v1, battleType: TypeDefine.BATTLE_TYPE_NORMAL })
})

test('a custom room seats its ghost on seat 6, lets a commentator watch and chat, and is called off when its last person goes', async () => {
  await start()
  const [line, commentator] = [await inRoom('one', RoleType.HUMAN, GameModeID.customRoom), await logIn('two')]
  const room = server.game.rooms.of(line.player)!
  room.update(line.player, { pos: 6 })
  vi.spyOn(room, 'info', 'get').mockReturnValue({ ...room.info, commentatorArr: [{ userID: '10002' }] })
  await line.matching('TeamRoomMatch')
  const { match } = hostOf(line)
  await begin(line)
  await commentator.waitForPush('LOGIN_BATTLE')
  await commentator.enter('loginBattle')
  expect((await commentator.battle('getBattleData')).battleData.commentatorList).toMatchObject([{ userID: '10002' }])
  expect([await commentator.battle('stopMove'), await commentator.battle('broadcastChannel', { channel: 3, desc: '好' })]).toMatchObject([
    { code: 1 },
    { code: 0 },
  ])
  await line.area('matchHandler.exitTeamRoom')
  expect(await commentator.waitForPush('BATTLE_SETTLEMENT')).toMatchObject({ battleStatus: 6, settlementData: {} })
  expect([match.seatOf('10001')?.hero.role.type, match.outcome?.teamResult, line.player.userInfo.creditScore]).toEqual([RoleType.GHOST, { 1: 7, 2: 7 }, 100])
})

test.each(['comments', 'plays, but never gets into the match'])('who %s and loads the page anew is shown his room after the match', async (part) => {
  await start()
  const [owner, mate] = [await inRoom('one', RoleType.HUMAN, GameModeID.customRoom), await logIn('two')]
  mate.player.userInfo.modeData = owner.player.userInfo.modeData
  const { roomID } = server.game.rooms.of(owner.player)!
  await mate.area('matchHandler.enterTeamRoom', { roomID })
  await mate.matching('TeamRoomPrepare')
  if (part === 'comments') await owner.matching('applyCommentator')
  await owner.matching('TeamRoomMatch')
  const anew = await logIn('one')
  await mate.enter()
  for (const operation of ['readyOk', 'prepareBattle']) await mate.battle(operation)
  // So long the match waits for him.
  hostOf(mate).advance(2100)
  hostOf(mate).abort()
  expect(await anew.waitForPush('msgReconnectEnterRoom')).toMatchObject({ roomInfo: { roomID, ownerUserID: owner.player.userID } })
})

test('signals, chat, stickers, likes and their answers reach a second player, but no words of somebody whom he has blocked', async () => {
  await start()
  const [one, two] = [await logIn('one'), await logIn('two')]
  one.player.userInfo.useCustomize = { [CustomizeType.sticker]: { [RoleType.HUMAN]: { 1: 2 } } }
  const host = seatInBattle(server.game, [{ player: one.player }, { player: two.player }], { quiet: true })
  await begin(one, two)
  const [first, second] = [one.player.userID, two.player.userID]
  expect(await one.battle('useSticker', { customizeID: 3 })).not.toMatchObject({ code: 0 })
  await one.battle('broadcastMinimap', { index: 1, type: 1, x: 300, y: 400 })
  await one.battle('broadcastChannel', { channel: 1, desc: '集合' })
  await one.battle('useSticker', { customizeID: 2 })
  await one.battle('behaviorLike', { userID: second, likeType: 1 })
  host.advance(1)
  expect(await two.waitForPush('BATTLE_BRO_MINIMAP')).toMatchObject({ type: 1, x: 300, y: 400 })
  expect(await two.waitForPush('BATTLE_BRO_CHANNEL')).toMatchObject({ userID: first, desc: '集合' })
  expect(await two.waitForPush('BATTLE_BRO_STICKER')).toMatchObject({ userID: first, stickerId: 2 })
  expect(await two.waitForPush('BATTLE_BRO_BEHAVIOR_LIKE')).toMatchObject({ userID: first, likeUserID: second })

  const reply = () => two.battle('behaviorLike', { userID: second, likeType: 3 })
  expect([await reply(), await reply()]).toMatchObject([{ code: 0 }, { code: 1 }])
  host.advance(1)
  expect(await one.waitForPush('BATTLE_BRO_BEHAVIOR_LIKE', 2)).toMatchObject({ userID: second, likeUserID: first, likeType: 3 })

  await two.lobby('friend.friendHandler.addBlack', { fuserID: first })
  for (const line of [one, two]) await line.battle('broadcastChannel', { channel: 2, desc: '救我' })
  await one.waitForPush('BATTLE_BRO_CHANNEL', 3)
  await two.waitForPush('BATTLE_BRO_CHANNEL', 2)
  const heardBy = (line: TestClient) => line.pushesOf('BATTLE_BRO_CHANNEL').map(({ userID }) => userID)
  expect([heardBy(one), heardBy(two)]).toEqual([
    [first, first, second],
    [first, second],
  ])
})

test('whoever has helped a player up is recommended to him after the match', async () => {
  await start()
  const [fallen, helper] = [await logIn('one'), await logIn('two')]
  const host = seatInBattle(server.game, [{ player: fallen.player }, { player: helper.player }], { quiet: true })
  await begin(fallen, helper)
  const [victim, rescuer] = host.match.seats.map(({ hero }) => hero)
  host.match.life.hit(victim, 600, { caster: victim, cause: {}, radian: 0 })
  rescuer.pos = victim.pos
  await helper.battle('rescue', { targetHeroUid: victim.uid })
  host.advance(600)
  expect(rescuer.seat.rescues).toEqual([fallen.player.userID])
  downAllHumans(host)
  host.advance(100)
  await fallen.waitForPush('BATTLE_SETTLEMENT')
  expect(await fallen.lobby('friend.friendHandler.getRecommendList')).toMatchObject({ list: [{ targetId: helper.player.userID, count: 1 }] })
})

test('so is a resident of the room who has done it', async () => {
  await start()
  const line = await inRoom('one', RoleType.HUMAN)
  await line.lobby('friend.friendHandler.invite', { recvId: '9007' })
  await line.matching('TeamRoomMatch')
  server.game.matchmaker.startDue()
  await begin(line)
  const host = hostOf(line)
  host.match.quiet = true
  host.match.seatOf('9007')!.rescues.push(line.player.userID)
  downAllHumans(host)
  host.advance(100)
  await line.waitForPush('BATTLE_SETTLEMENT')
  expect(await line.lobby('friend.friendHandler.getRecommendList')).toMatchObject({ list: [{ targetId: '9007', count: 1 }] })
})

test('with its own clock a match begins after the wait, and steps as many frames as are due', async () => {
  let time = 1e12
  await start({ battles: 'timed', now: () => time })
  const line = await inRoom('one', RoleType.GHOST)
  await line.matching('TeamRoomMatch')
  time += 3000
  await vi.waitUntil(() => hostOf(line))
  await begin(line)
  time += 100 * 34
  await vi.waitUntil(() => hostOf(line).match.frameId >= 100)
  expect(hostOf(line).match.frameId).toBe(100)

  // An error ends the match, and the room can play again.
  vi.spyOn(hostOf(line).match, 'step').mockImplementation(() => {
    throw new Error('broken')
  })
  time += 34
  await vi.waitUntil(() => !hostOf(line))
  expect([logged.splice(0).length, server.game.rooms.of(line.player)?.info.roomStartGameTime]).toEqual([1, 0])
})

test("a seasoned guest's log has battles in which he can watch himself", async () => {
  await start({ guest: 'seasoned' })
  const line = await logIn('one')
  const { results } = await line.area('playerHandler.getUserCombatLog', { userID: '10001', label: 1 })
  expect([new Set(results.map(({ id }: Body) => id)).size, results[0].misc.users[0].userID]).toEqual([5, '10001'])
  const urlOf = (videoId: unknown) => line.lobby('audienceTV.audienceTVHandler.getVideoUrl', { videoId })
  expect([await urlOf(results[0].videoID), await urlOf(5)]).toMatchObject([{ code: 0 }, { code: 1 }])
})
