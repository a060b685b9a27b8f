/** However a connection breaks, the player ends up in his battle, and sees what the server has. */
import { expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, beginBattle, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { MoveState } from '#battle/define/BattleEnums'
import { EntityType } from '#battle/define/EntityType'
import type { BattleData } from '#battle/define/snapshot'
import { DebugDisconnectType, DebugValue } from '#common/DebugValue'
import { RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { isSingleBarShown } from '#session/battle/loadingScreens'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

const BOXES = [EntityType.CofferBox, EntityType.KeyBox, EntityType.ItemBox, EntityType.SuperKeyBox]

function byKey<T>(entries: [key: string | number, value: T][] = []): Record<string, T> {
  return Object.fromEntries(entries)
}

/** Stops the bots and waits until everything has been delivered; then client and server must agree. */
async function expectAgreement(battle: TestBattle): Promise<void> {
  battle.match.quiet = true
  await battle.frames(8)
  const server = battle.match.snapshot() as BattleData
  const { creator, battleProxy } = CombatApi
  const shown = <T>(types: number[], read: (entity: ReturnType<typeof creator.getEntityList>[number]) => T) =>
    byKey(creator.getEntitysByTypeList(types).map((entity) => [entity.key, read(entity)]))
  // A summoned decoy walks on: the client may be anywhere between two of the server's frames.
  const walking = new Set(battle.match.heroes.all.flatMap(({ uid, move }) => (move ? [String(uid)] : [])))
  const near = (uid: number | string, value: number) => expect.closeTo(value, walking.has(String(uid)) ? -1.2 : -0.5)

  expect(shown([EntityType.Role], ({ positionComp, attributeComp }) => [positionComp?.x, positionComp?.y, attributeComp?.hp])).toEqual(
    byKey(server.heroList.map(({ uid, pos, attribs }) => [uid, [near(uid, pos.x), near(uid, pos.y), attribs.hp]])),
  )
  expect(shown(BOXES, ({ boxComp }) => boxComp?.openCount)).toMatchObject(byKey(server.boxList?.map((box) => [box.boxId, box.openedCount])))
  expect(shown([EntityType.Item], ({ itemComp }) => itemComp?.typeData?.id)).toEqual(byKey(server.itemList?.map((item) => [item.uid, item.cid])))
  expect(shown([EntityType.Door], ({ doorComp }) => [doorComp?.opened, !doorComp?.poly])).toEqual(
    byKey(server.doorList?.map(({ id, isOpen }) => [id, [isOpen, isOpen]])),
  )
  expect(byKey(battleProxy.roles.map((role) => [role.userID, role.bagDic.size]))).toEqual(
    byKey(server.userList.map(({ userID, keyList = [], itemList = [] }) => [userID, [...keyList, ...itemList].filter(Boolean).length])),
  )
}

async function expectToPlay(battle: TestBattle): Promise<void> {
  await battle.until(() => battle.sent('loginBattle').length > 0)
  await battle.until(() => battle.isRunning && !ServerLogicMediator.instance.isReconnecting && battle.tester.sees('joystickUI/bg'), 90_000)
  await battle.frames(5)
  const { x, y } = battle.seat.hero.pos
  await battle.walk(Math.PI / 2, 300)
  expect(battle.seat.hero.pos).not.toEqual({ x, y })
  await expectAgreement(battle)
}

it.for(['battleServerInit', 'battleEntry', 'prepareStartBattle', 'readyOk', 'allLoadOk', 'prepareBattle', 'startBattle'] as const)(
  'the lobby connection is cut at %s',
  async (step) => {
    await battleClient()
    DebugValue.disconnectFlags.set(DebugDisconnectType[step], true)
    const battle = await beginBattle({ quiet: true })
    await expectToPlay(battle)
    await battle.leave()
  },
)

it.for(['entry', 'readyOk', 'prepareBattle'])('the battle connection is cut instead of an answer to %s', async (operation) => {
  const battle = await beginBattle({ quiet: true })
  battle.client.server.game.faults.add({ at: `WispwoldBattle.battleHandler.${operation}`, drop: true })
  await expectToPlay(battle)
  await battle.leave()
})

it('reports a key item that was first seen during an outage', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const item = { uid: 900, cid: 800, pos: seat.hero.pos, color: 2, tyroItem: true }
  const snapshot = match.snapshot.bind(match)
  match.snapshot = () => {
    const all = snapshot()
    return { ...all, itemList: [...all.itemList, item] }
  }
  const back = battle.reconnect()
  CombatApi.creator.createItem(item)
  await back
  await battle.frames(5)
  expect(battle.sent('seeKeyItem')).toEqual([{ itemUid: '900' }])
  await battle.leave()
})

it.for<[string, (battle: TestBattle) => boolean]>([
  ['its assets load', () => BattlePreloadMgr.getInstance().loaded],
  ['its window is built', () => ModuleMgr.moduleIsOpen(UIDefine.BattleModule)],
  ['the opening pass plays', (battle) => battle.window?.pass.firstTargetPlayed === true],
])('the battle connection is cut while %s', async ([, isThere]) => {
  const battle = await beginBattle({ quiet: true })
  await battle.until(() => isThere(battle))
  battle.client.server.game.drop(battle.client.player, 'battle')
  await expectToPlay(battle)
  await battle.leave()
})

it('asks again when the way back is refused, and goes to the lobby when that goes on', async () => {
  for (const times of [1, 3]) {
    const battle = await beginBattle({ quiet: true })
    const { server, player } = battle.client
    await battle.until(() => BattlePreloadMgr.getInstance().loaded)
    server.game.faults.add({ at: 'WispwoldArea.playerHandler.selectReconnect', times, reply: { code: 1 } })
    server.game.drop(player)
    if (times === 1) await expectToPlay(battle)
    else await battle.until(() => !GlobalValue.isInBattle && ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !isSingleBarShown())
    await battle.quit()
    expect([ModuleMgr.moduleIsOpen(UIDefine.BattleModule), battle.takeErrors()]).toEqual([false, []])
  }
})

it('asks again also when the way back is refused late', async () => {
  const battle = await enterBattle({ quiet: true })
  const { server, player } = battle.client
  // Nobody plays for him meanwhile.
  vi.spyOn(battle.match.takeOver, 'step').mockReturnValue()
  // Later than the client waits for other answers.
  server.game.faults.add({ at: 'WispwoldArea.playerHandler.selectReconnect', delay: 40_000, reply: { code: 1 } })
  server.game.drop(player)
  await battle.until(() => battle.sent('loginBattle').length > 0, 120_000)
  await expectToPlay(battle)
  await battle.leave()
})

it('catches up with a minute that it has missed, even when the way back is cut as well', async () => {
  const battle = await enterBattle({ seed: 3 })
  await battle.wait(3000)
  battle.client.server.game.faults.add({ at: 'WispwoldBattle.battleHandler.getBattleData', drop: true })
  const back = battle.reconnect()
  battle.host.advance(1800)
  await back
  expect(battle.sent('loginBattle')).toHaveLength(2)
  await expectAgreement(battle)
  // A bot has played for the player meanwhile, and has stopped.
  expect(battle.seat.isTakenOver).toBe(false)
  await battle.leave()
})

it.for(['its HUD starts', 'it is left while it loads'])('a late join has no music until %s', async (end) => {
  const battle = await beginBattle({ quiet: true })
  const sounds = SoundMgr.instance
  sounds.setMusicVolume(0.2)
  battle.host.advance(12_000)
  battle.client.server.game.drop(battle.client.player)
  await battle.until(() => sounds.getMusicVolume() === 0)
  if (end === 'its HUD starts') {
    await battle.until(() => battle.isRunning)
    expect(sounds.getMusicVolume()).toBe(0.2)
  }
  await battle.leave()
  expect(sounds.getMusicVolume()).toBe(0.2)
})

it('joins from a snapshot in mid-match, with heroes on their way', async () => {
  const battle = await beginBattle({ seed: 5 })
  await battle.until(() => BattlePreloadMgr.getInstance().loaded)
  // The server gives up waiting for the client, and plays on.
  battle.host.advance(12_000)
  expect(battle.match.frameId).toBeGreaterThan(1000)
  await battle.until(() => battle.isRunning && battle.sent('getBattleData').length > 0)
  await battle.wait(3000)
  await expectAgreement(battle)
  await battle.leave()
})

it('sees somebody run who stood when the client came back', async () => {
  const battle = await enterBattle({ quiet: true })
  const { moves, stamina, seats } = battle.match
  const { hero, userID } = seats.find((seat) => seat !== battle.seat && seat.hero.roleType === RoleType.HUMAN)!
  stamina.startRun(hero)
  await battle.reconnect()
  moves.start(hero, { target: { x: hero.pos.x, y: hero.pos.y + 300 } })
  await battle.frames(3)
  expect(battle.heroOf(userID).roleMoveComp.moveState).toBe(MoveState.Running)
  await battle.leave()
})

it('still knows the elements of those who have rescued the player at an unusual speed', async () => {
  const battle = await enterBattle({ quiet: true })
  const mates = battle.match.campOf(battle.seat.camp).filter((seat) => seat !== battle.seat)
  for (const { rescues } of mates) rescues.push(battle.userID)
  await battle.reconnect()
  const me = CombatApi.battleProxy.getMyRoleInfo()!
  expect(mates.filter(({ userID }) => me.getFiveElemId(userID))).toHaveLength(2)
  await battle.leave()
})

it('walks on by a stick that is held through a fall and the rescue', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const mate = match.campOf(seat.camp).find((other) => other !== seat)!
  await battle.place({ x: 700, y: 960 })
  match.life.hit(seat.hero, 10_000, { caster: seat.hero, cause: {}, radian: 0 })
  await battle.wait(1000)
  await battle.place(seat.hero.pos, mate.userID)
  match.act(mate.userID, 'rescue', { targetHeroUid: seat.hero.uid })
  await battle.wait(500)
  battle.steer(0)
  await battle.until(() => battle.hero.attributeComp.hp > 0)
  const { x } = seat.hero.pos
  await battle.wait(1000)
  expect(seat.hero.pos.x).toBeGreaterThan(x + 50)
  battle.release()
  await battle.leave()
})

it('a spectator who still reads the results of one match is taken to the next', async () => {
  const battle = await enterBattle({ quiet: true })
  const { client, window } = battle
  const { game } = client.server
  GlobalValue.isAudience = GlobalValue.isInSettlement = true
  game.push(client.player, 'LOGIN_BATTLE', { host: game.hostOf(client.player), port: game.ports.battle })
  await battle.until(() => !!battle.window && battle.window !== window && battle.isRunning)
  expect(window?.isDisposed).toBe(true)
  await battle.leave()
})

it('walks on by a stick that is held through the cut', async () => {
  const battle = await enterBattle({ quiet: true })
  await battle.place({ x: 700, y: 960 })
  battle.steer(0)
  await battle.wait(300)
  await battle.reconnect()
  const { x } = battle.seat.hero.pos
  await battle.wait(500)
  expect(battle.seat.hero.pos.x).toBeGreaterThan(x + 50)
  battle.release()
  await battle.wait(500)
  await expectAgreement(battle)
  await battle.leave()
})
