/** What a new player does, and what happens to him, that no step asks for. */

import { afterEach, assert, expect, test, vi } from 'vitest'
import { GameModeID, RoleType } from '#common/define/Enums'
import type { Pupil } from '#modules/guide/testing'
import { takeAllMatches } from '#server/battle/testing'
import { modeRecord } from '#server/guestKinds'
import { newRole, withRoles } from '#server/newPlayer'
import { rowOf } from '#server/tables'

let pupil: Pupil

/** Enters the tutorial at that step, with a client that is loaded anew. */
async function visit(guest: 'human' | 'ghost', id: number, prepare?: () => Promise<void>, saved?: object) {
  vi.resetModules()
  const { Pupil } = await import('#modules/guide/testing')
  await prepare?.()
  const field = guest === 'human' ? 'guide' : 'guideG'
  pupil = await Pupil.logIn(guest, { [field]: { id, isOver: false }, ...saved })
  const { client, player } = pupil
  return { ...client, kept: (): number => player.userInfo[field].id, drop: () => client.server.game.drop(player) }
}

const gamesPlayed = () => pupil.player.userInfo.modeData[GameModeID.free]?.totalGameCnt ?? 0

afterEach(async () => {
  expect(pupil.client.errors).toEqual([])
  await pupil.client.close()
})

test('a lesson goes on without the connection, and the server learns of it afterwards', async () => {
  const { tester, kept, drop } = await visit('ghost', 100)
  await tester.reads('光圈')
  drop()
  await pupil.follow(() => kept() >= 150 && tester.words().includes('处决'))
})

test.for([
  ['is refused', { reply: { code: 1, errMsg: '房间已满' } }],
  ['is lost with the connection', { drop: true }],
  ['comes without an answer, and then the connection is lost', { silent: true }],
] as const)('when the first room %s, he still comes to his first match', async ([, fault]) => {
  const { server, ports, kept, drop } = await visit('human', 600)
  server.game.faults.add({ at: 'WispwoldArea.matchHandler.createTeamRoom', ...fault })
  if ('silent' in fault) ports.clock.setTimer(drop, 4000)
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBeGreaterThan(0)
})

test('when the connection is lost after the first room was made, his first match counts all the same', async () => {
  const { server, kept } = await visit('human', 600)
  server.game.faults.add({ at: 'WispwoldMatching.matchHandler.getTeamRoomInfo', drop: true })
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBe(1)
})

test('when the first room was made but is refused to him, the lobby opens and he makes another', async () => {
  const { server, kept } = await visit('human', 600)
  server.game.faults.add({ at: 'WispwoldMatching.matchHandler.getTeamRoomInfo', reply: { code: 1, errMsg: '服务器正忙' } })
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBe(1)
})

test('an impatient player, who presses again and again, gets one room after his second lesson', async () => {
  const lastChapter = { guide: { id: 1250, isOver: true }, guideG: { id: 500, isOver: false } }
  const { server } = await visit('human', 1250, undefined, lastChapter)
  const answer = vi.spyOn(server.game, 'answer')
  const route = 'WispwoldArea.matchHandler.createTeamRoom'
  server.game.faults.add({ at: route, delay: 4000 })
  await pupil.follow(() => gamesPlayed() > 0)
  expect(answer.mock.calls.filter(([, asked]) => asked === route)).toHaveLength(1)
})

test('a player who leaves his lesson without any connection can answer that it is lost', async () => {
  const { server, tester, ports, drop } = await visit('human', 600)
  await tester.reads('出师了')
  server.game.faults.add({ at: 'connector:open', drop: true, times: 99 })
  drop()
  await pupil.follow(() => tester.sees('sureBtn'))
  await tester.tap('sureBtn')
  expect(ports.restarts).toBe(1)
})

test('when his first match is refused, he starts it from the room', async () => {
  const { server, tester, kept } = await visit('human', 600)
  server.game.faults.add({ at: 'WispwoldMatching.matchHandler.TeamRoomMatch', reply: { code: 1, errMsg: '服务器正忙' } })
  await pupil.follow(() => tester.sees('startBtn'))
  // A room that has just opened ignores a quick tap.
  await tester.wait(500)
  await tester.tap('startBtn')
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBe(1)
})

test.for([600, 1000])('when all matches are taken at step %i, he gets his first one as soon as there is room', async (id) => {
  const { server, ports, kept } = await visit('human', id)
  const giveBack = takeAllMatches(server.game)
  const makeRoom = () => {
    giveBack()
    server.game.push(pupil.player, 'MSG_CANCEL_MATCH_WAIT')
  }
  ports.clock.setTimer(makeRoom, 20_000)
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBe(1)
})

test('whoever leaves the room of his first match is shown the way again', async () => {
  const { server, tester, kept } = await visit('human', 1000)
  server.game.faults.add({ at: 'WispwoldMatching.matchHandler.TeamRoomMatch', reply: { code: 1, errMsg: '服务器正忙' } })
  await pupil.follow(() => tester.sees('startBtn'))
  await tester.wait(2500)
  await tester.tap('exitBtn')
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBe(1)
})

test.for(['first', 'last'])('when his first match is called off while it loads and the connection is lost %s, he is shown the way again', async (order) => {
  const { server, tester, kept, drop } = await visit('human', 1000)
  const [{ battleHostOf }, { isLoadingScreenOpen }] = await Promise.all([import('#server/battles'), import('#session/battle/loadingScreens')])
  await pupil.follow(isLoadingScreenOpen)
  if (order === 'first') drop()
  battleHostOf(pupil.player, server.game)?.abort()
  if (order === 'last') {
    await tester.until(() => !isLoadingScreenOpen())
    drop()
  }
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBeGreaterThan(0)
})

test('whoever leaves his first match because it cannot be loaded is led on', async () => {
  const { tester, kept } = await visit('human', 1000)
  const { BattlePreloadMgr } = await import('#services/preload/BattlePreloadMgr')
  vi.spyOn(BattlePreloadMgr.getInstance(), 'load').mockImplementationOnce((_battle, _callback, failed) => failed?.())
  await pupil.follow(() => tester.words().includes('对局加载失败'))
  // The game ignores a quick tap at the place of the last one.
  await tester.wait(500)
  await tester.tap('AlertManager/cancelBtn')
  await pupil.follow(() => kept() >= 1240)
})

test.for(['human', 'ghost'] as const)('when the connection is lost as the first match of a %s begins, he comes into it', async (guest) => {
  const { server, kept } = await visit(guest, 1000)
  server.game.faults.add({ at: 'WispwoldMatching.matchHandler.TeamRoomMatch', drop: true })
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBe(1)
})

test('the button that the lobby points at leaves an alert about the network within reach', async () => {
  const { tester, kept } = await visit('human', 1000)
  const { PingMgr } = await import('#net/PingMgr')
  vi.spyOn(PingMgr.instance, 'allHostIsBad').mockReturnValue(true)
  for (const answer of ['cancelBtn', 'sureBtn']) {
    await pupil.follow(() => tester.sees(answer))
    await tester.tap(answer)
    await tester.until(() => !tester.sees(answer))
  }
  await pupil.follow(() => kept() >= 1240)
})

test.for(['runs', 'waits for its players'])('a new login takes him back into his first match without asking while it %s', async (state) => {
  vi.resetModules()
  const [{ Pupil }, { seatInBattle }] = await Promise.all([import('#modules/guide/testing'), import('#server/battle/testing')])
  pupil = await Pupil.logIn('human', { guide: { id: 1000, isOver: false } }, (player, game) => {
    const host = seatInBattle(game, [{ player, as: 'human' }], { quiet: true })
    if (state === 'runs') {
      host.enter(player)
      host.onLoaded(player)
      host.onOpeningSeen(player)
    }
    host.onDisconnect(player)
  })
  await pupil.follow(() => pupil.player.userInfo.guide.isOver)
  expect(gamesPlayed()).toBe(1)
})

test.for(['sureBtn', 'btnClose'])(
  'while he is asked whether to return to a match, the invitation to the ghost’s lesson waits; it comes after %s',
  async (answer) => {
    vi.resetModules()
    const [{ Pupil }, { seatInBattle }] = await Promise.all([import('#modules/guide/testing'), import('#server/battle/testing')])
    pupil = await Pupil.logIn('human', { guide: { id: 1250, isOver: true }, guideG: { id: 0, isOver: false } }, (player, game) => {
      const host = seatInBattle(game, [{ player, as: 'human' }], { quiet: true })
      host.enter(player)
      host.onDisconnect(player)
    })
    const { tester } = pupil.client
    const isInvited = () => tester.words().includes('试试审判者')
    await tester.reads('你还有一局没有结束')
    await tester.wait(1000)
    expect(isInvited()).toBe(false)
    await tester.tap(`winComp/${answer}`)
    await pupil.follow(isInvited)
    expect(gamesPlayed()).toBe(1)
  },
)

test('when his first match ends before a slow device has opened its screen, no error is shown', async () => {
  vi.resetModules()
  const [{ Pupil }, { seatInBattle }, { BattleModuleMediator }, { ServerLogicMediator }] = await Promise.all([
    import('#modules/guide/testing'),
    import('#server/battle/testing'),
    import('#battle/main/BattleModuleMediator'),
    import('#session/ServerLogicMediator'),
  ])
  const opening = vi.spyOn(BattleModuleMediator.prototype, 'openModuleWindow').mockImplementation(() => ServerLogicMediator.instance.battle.leaveEndedBattle())
  pupil = await Pupil.logIn('human', { guide: { id: 1000, isOver: false } }, (player, game) => {
    const host = seatInBattle(game, [{ player, as: 'human' }], { quiet: true })
    host.enter(player)
    host.onLoaded(player)
    host.onOpeningSeen(player)
    host.onDisconnect(player)
  })
  await pupil.client.tester.wait(1000)
  expect(opening).toHaveBeenCalledOnce()
  expect(pupil.client.tester.words()).not.toContain('加载失败')
})

test('whoever comes back in the middle of a lesson is not warned of the network at his first match', async () => {
  const { kept } = await visit('ghost', 500)
  const { Toasts } = await import('#framework/ui/Toasts')
  const toasts = vi.spyOn(Toasts, 'show')
  await pupil.follow(() => kept() >= 1000)
  expect(toasts.mock.calls.filter(([words]) => String(words).includes('网络'))).toEqual([])
})

test('a beginner who has run past his victim need not turn to strike her', async () => {
  const { tester } = await visit('ghost', 300)
  const { CombatApi } = await import('#battle/context/CombatApi')
  const { heroOf } = await import('#battle/extras/guide/actors')
  await pupil.follow(() => tester.sees('attackComp/HandWaveCom'))
  const [me, victim] = [CombatApi.viewEntity, heroOf(3)]
  assert(me?.displayComp && me.positionComp && victim)
  const { facing } = me.displayComp
  const { sceneX, sceneY } = victim.positionComp
  me.positionComp.jumpTo(sceneX + 20 * Math.cos(facing), sceneY + 20 * Math.sin(facing))
  await pupil.follow(() => victim.attributeComp.hp === 0)
})

test('leaving a lesson by the settings skips to its end, and takes its hints away', async () => {
  const { tester } = await visit('human', 200)
  await tester.reads('钥匙箱')
  const { leave } = await import('#modules/BattleSettingModule/leaving')
  leave(undefined, () => {})
  await tester.tap('sureBtn')
  await tester.reads('出师了')
  expect(tester.sees('words')).toBe(false)
})

test('a ghost who dawdles is offered to skip the fight', async () => {
  const { tester, kept } = await visit('ghost', 150)
  await tester.until(() => tester.sees('ghostSkinComp'), 200_000)
  await tester.tap('ghostSkinComp/btn')
  await tester.reads('出师了')
  await tester.until(() => kept() === 500)
  expect(tester.sees('ghostSkinComp')).toBe(false)
})

test('a film that fails to load can be asked for again', async () => {
  const { tester } = await visit('human', 0, async () => {
    const { LoadMgr } = await import('#framework/load/LoadMgr')
    const { INTRO_FILM } = await import('#modules/guide/battle/preloads')
    const loader = LoadMgr.getInstance()
    const load = loader.loadRes.bind(loader)
    const offline = vi.spyOn(loader, 'loadRes').mockImplementation((bundle, path, type, done, failed) => {
      if (path !== INTRO_FILM) return load(bundle, path, type, done, failed)
      offline.mockRestore()
      failed?.(new Error('offline'))
    })
  })
  await tester.tap('sureBtn')
  await tester.until(() => tester.sees('jumpBtn'))
})

test.for(['in a phone browser', 'where the film cannot be played'])('the story is told with puppets %s', async (where) => {
  const { tester, ports } = await visit('human', 0, async () => {
    const { GlobalValue } = await import('#common/GlobalValue')
    vi.spyOn(GlobalValue, 'isPhoneWeb', 'get').mockImplementation(() => where.includes('phone') && Boolean(GlobalValue.userInfo?.userID))
  })
  await tester.until(() => tester.sees('jumpBtn'))
  for (const film of ports.overlay.videos) film.fail()
  await tester.wait(5500)
  expect(tester.sees('jumpBtn')).toBe(true)
  const hasMusic = () => ports.audio.playing.some(({ clip }) => clip === 'Guide25')
  expect(hasMusic()).toBe(true)
  await tester.tap('jumpBtn')
  await tester.reads('萤谷的夜')
  expect(hasMusic()).toBe(false)
})

test.for(['human', 'ghost'] as const)('for a tester the lesson of a %s plays itself', async (guest) => {
  const { tester, kept } = await visit(guest, 50)
  const { DebugValue } = await import('#common/DebugValue')
  DebugValue.isDebug = DebugValue.isDebugAuToGuide = true
  await tester.until(() => kept() === 1250, 200_000)
})

test('whoever is in the next match before he could take the ghost is offered him once more after it', async () => {
  const { tester, kept } = await visit('human', 600)
  const { PingMgr } = await import('#net/PingMgr')
  const { CreateRoomRule } = await import('#session/rules/CreateRoomRule')
  await pupil.follow(() => tester.words().includes('领取夜巡'))
  vi.spyOn(PingMgr.instance, 'allHostIsBad').mockReturnValue(false)
  CreateRoomRule.inst.goToRoom(RoleType.HUMAN, GameModeID.match5v1, -1, -1)
  await tester.reads('五行者须知')
  await pupil.follow(() => kept() >= 1240)
  expect(gamesPlayed()).toBe(2)
})

test('whoever plays with a friend before he takes the ghost is offered him once more in their room', async () => {
  const { server, tester, kept } = await visit('human', 1200, undefined, { modeData: { [GameModeID.free]: modeRecord(2, 0) } })
  const [{ MatchHandler }, { seatResident }, { isLoadingScreenOpen }] = await Promise.all([
    import('#session/handlers/MatchHandler'),
    import('#server/residentRooms'),
    import('#session/battle/loadingScreens'),
  ])
  await tester.reads('领取夜巡')
  MatchHandler.instance.createTeamRoom(RoleType.HUMAN, GameModeID.free)
  await tester.until(() => tester.sees('startBtn'))
  const { game } = server
  assert(seatResident(game.residents[0], game.rooms.of(pupil.player)!, game))
  MatchHandler.instance.TeamRoomMatch()
  await tester.until(isLoadingScreenOpen)
  game.matchmaker.startDue()
  await pupil.follow(() => kept() >= 1240)
  expect(tester.sees('startBtn')).toBe(true)
})

test('who has begun as the ghost plays on as the ghost, and learns the humans’ side when he wants to play it', async () => {
  const played = { guideG: { id: 1250, isOver: true }, modeData: { [GameModeID.free]: modeRecord(0, 2) } }
  const { tester } = await visit('ghost', 1250, undefined, { ...played, ...withRoles([105, 308].map((id) => newRole(rowOf('role', id)!))) })
  const { CreateRoomRule } = await import('#session/rules/CreateRoomRule')
  const { GlobalValue } = await import('#common/GlobalValue')
  await tester.until(() => tester.sees('adjudicatorBtn'))
  await tester.wait(2500)
  expect([tester.words().includes('换一边看看'), GlobalValue.userInfo.isNewPlayer()]).toEqual([false, false])
  CreateRoomRule.inst.goToRoom(RoleType.HUMAN, GameModeID.free)
  await tester.tap('AlertManager/sureBtn')
  await tester.reads('换一边看看')
  // A friend's room closes the invitation, which then waits for the next wish.
  CreateRoomRule.inst.goToRoom(RoleType.GHOST, GameModeID.free)
  await tester.until(() => tester.sees('startBtn') && !tester.words().includes('换一边看看'))
  CreateRoomRule.inst.checkCanPlay(RoleType.HUMAN)
  await tester.reads('请先离开房间')
  await tester.tap('exitBtn')
  await tester.until(() => tester.sees('adjudicatorBtn'))
  await tester.wait(2500)
  expect(tester.words()).not.toContain('换一边看看')
  await pupil.follow(() => pupil.player.userInfo.guide.id >= 100)
})
