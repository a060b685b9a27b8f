/*
 * Drives the client's end of the battle connection against a simulated match. The tests push
 * messages as the server would, let frames pass, and then read the hero, the chat, the widgets or
 * the requests that were sent. Each test enters a battle of its own and leaves it at the end. What
 * several battles share, such as the console, the debug flag and the user's game counts, has to be
 * put back by the test that changes it.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { PushName } from '#battle/define/pushes'
import { delayMessages, play, watchHud } from '#battle/link/testing'
import { DebugValue } from '#common/DebugValue'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { BattleChatChannel, GameModeID, MovePathType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Message } from '#net/Message'
import { MessageType, Protocol } from '#net/Protocol'
import type { Vec2 } from '#platform/util/geometry'

/**
 * These are named like pushes but have no handler, so they are taken out of the list below.
 */
const UNHANDLED = ['BATTLE_BRO_TIP', 'BATTLE_BRO_BOX_PROGRESS']
/**
 * A push is recognised by a route whose value equals its key; entries where the two differ are
 * left out.
 */
const PUSHES = Object.entries(BattleServerRoute).flatMap(([name, value]) => (name === value && !UNHANDLED.includes(name) ? (name as PushName) : []))
/** These end a frame or the battle, whatever their bodies contain. */
const ENDING_PUSHES: PushName[] = ['BATTLE_BRO_FRAME', 'BATTLE_SETTLEMENT', 'startBattleReset']

it('has a handler for every push', async () => {
  const battle = await enterBattle({ quiet: true })
  expect([...CombatApi.link.pushHandlers.keys()].sort()).toEqual([...PUSHES].sort())
  // The comparison above would also pass if a push vanished from the routes and the handlers
  // together; the fixed count notices that.
  expect(PUSHES).toHaveLength(116)
  await battle.leave()
})

it('holds a push until its frame is played, but not a chat line', async () => {
  const battle = await enterBattle({ quiet: true })
  const { hero } = battle
  // While the match is stalled no frame gets played, so a push that waits for its frame stays
  // without effect: hp remains 600. The chat line is delivered at receipt and shows up all the
  // same.
  battle.stalled = true
  battle.push('BATTLE_ATTRIBS_UPDATE', { heroUid: hero.key, hp: 450 })
  battle.push('BATTLE_BRO_CHANNEL', { channel: BattleChatChannel.Entire, userID: battle.userID, desc: '这边' })
  await battle.frames(4)
  expect([hero.attributeComp.hp, CombatApi.battleProxy.chat.chatRecord.at(-1)?.content]).toEqual([600, '这边'])
  battle.stalled = false
  await battle.frames(2)
  expect(hero.attributeComp.hp).toBe(450)
  await battle.leave()
})

it('has a later handler in place of the first, with the frame of its push or closing it', async () => {
  const battle = await enterBattle({ quiet: true })
  const { link } = CombatApi
  const { hp } = battle.hero.attributeComp
  const heard: string[] = []
  // Registering again replaces the topic's own handler, which is why hp still has its old value at
  // the end, although the push says 450.
  link.BroadcastSyncFrame('BATTLE_ATTRIBS_UPDATE', () => heard.push('with its frame'))
  battle.stalled = true
  battle.push('BATTLE_ATTRIBS_UPDATE', { heroUid: battle.hero.key, hp: 450 })
  await battle.frames(4)
  expect(heard).toEqual([])
  // A push registered this way plays its frame itself as soon as it arrives. So both handlers run
  // although the match is still stalled, the waiting push first and the closing one after it.
  link.BroadcastSyncFrameSettlement('BATTLE_JUDGE', () => heard.push('closing it'))
  battle.push('BATTLE_JUDGE', {})
  await battle.frames(2)
  expect([heard, battle.hero.attributeComp.hp]).toEqual([['with its frame', 'closing it'], hp])
  battle.stalled = false
  await battle.frames(2)
  await battle.leave()
})

it('reports pushes with unknown ids and garbled bodies, and plays the rest of their frame', async () => {
  const battle = await enterBattle({ quiet: true })
  const { key: heroUid, positionComp } = battle.hero
  const { x } = positionComp
  const [warned, logged] = (['warn', 'error'] as const).map((level) => vi.spyOn(console, level).mockImplementation(() => {}))
  // Runs also when an expectation fails, so that the silenced console doesn't leak into the
  // following tests.
  onTestFinished(() => void vi.restoreAllMocks())
  // Four bad pushes, then a good one: the unknown hero 777 ends in a warning, the unknown item 778
  // in a logged error, and the two garbled bodies account for the two errors taken below. The hp
  // of 450 shows that the good push was still applied.
  battle.push('BATTLE_ATTRIBS_UPDATE', { heroUid: 777, hp: 0 })
  battle.push('BATTLE_USE_ITEM', { heroUid, itemId: 778, itemUid: 1 })
  battle.push('BATTLE_BRO_START_MOVE', { heroUid, pos: { x: 'left' }, target: null })
  battle.push('BATTLE_ATTRIBS_UPDATE', { heroUid, moveSpeed: 'fast' })
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid, hp: 450 })

  expect([battle.hero.attributeComp.hp, positionComp.x, battle.takeErrors().length]).toEqual([450, x, 2])
  expect([String(warned.mock.calls), String(logged.mock.calls)]).toEqual([expect.stringContaining('777'), expect.stringContaining('778')])
  // The walk would go astray if 'left' or 'fast' had got into the hero's position or speed. It has
  // to end within half a unit of the server's hero.
  await battle.walk(Math.PI / 2, 300)
  expect(positionComp.y).toBeCloseTo(battle.seat.hero.pos.y, 0)
  await battle.leave()
})

it('reports a push whose bytes are no body at all, and plays the rest of its frame', async () => {
  const battle = await enterBattle({ quiet: true })
  // One text is JSON that breaks off, the other is valid JSON but no object. They are encoded by
  // hand and given to the socket as raw data, so they pass through its decoding. Each causes one
  // error.
  for (const text of ['{"heroUid":', '7']) {
    CombatApi.link.m_pBattleScoket?.onData(Message.encode(0, MessageType.TYPE_PUSH, false, 'BATTLE_ATTACK', Protocol.strencode(text)))
  }
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: battle.hero.key, hp: 450 })
  expect([battle.hero.attributeComp.hp, battle.takeErrors().length]).toEqual([450, 2])
  await battle.leave()
})

it('still plays after every push has come with an empty body, and with one that names nothing known', async () => {
  const battle = await enterBattle({ quiet: true })
  const ids = ['heroUid', 'userID', 'targetUid', 'targetHeroUid', 'uid', 'boxId', 'boxUid', 'doorId', 'effectUid', 'effectId', 'itemId', 'skillId', 'statusId']
  const unknown = Object.fromEntries(ids.map((field) => [field, 987_654]))
  // Each push comes twice, first with no fields at all, then with every id field set to a number
  // that nothing in the battle has.
  for (const name of PUSHES.filter((push) => !ENDING_PUSHES.includes(push))) for (const body of [{}, unknown]) battle.push(name, body)
  await battle.frames(3)
  // How many errors there were doesn't matter here, so they are taken without a check; what counts
  // is that the hero can still walk.
  battle.takeErrors()
  CombatApi.link.items.closeTakeOverWarning()

  const { y } = battle.hero.positionComp
  await battle.walk(Math.PI / 2, 300)
  expect(battle.hero.positionComp.y).toBeGreaterThan(y)
  await battle.leave()
})

it('sends no move that repeats the last one, unless the server has corrected the hero', async () => {
  const battle = await enterBattle({ quiet: true })
  const { x, y } = battle.hero.positionComp
  const { moves } = CombatApi.link
  const move = (shift: number, rad: number, afterAdjust = false, walkByWall = false) =>
    moves.startMove({
      pos: { x: x + shift, y },
      target: { x, y: y + 10 + shift },
      rad,
      movePathType: MovePathType.TARGET_PATH,
      isNewMove: true,
      afterAdjust,
      walkByWall,
    })
  // A shift of 3 with the same angle counts as a repeat, a shift of 4 doesn't. Then a new angle is
  // enough, and after a correction even an identical move goes out. Along a wall no move is sent,
  // only the new direction 3. That makes four moves, the last with `adjustPos`.
  expect([move(0, 1), move(3, 1), move(4, 1), move(4, 2), move(4, 2, true), move(4, 3, false, true)]).toEqual([true, false, true, true, true, false])
  await battle.frames(2)
  expect(battle.sent('startMove').map((body) => body.adjustPos)).toEqual([false, false, false, true])
  expect(battle.sent('updateDir')).toEqual([{ heroUid: battle.hero.key, dir: 3 }])
  await battle.leave()
})

it('shows a slow network when a move is not echoed, and none when a move of the same id was', async () => {
  const battle = await enterBattle({ quiet: true })
  const { x, y } = battle.hero.positionComp
  const { link } = CombatApi
  const slow = vi.spyOn(link, 'networkDelay')
  const move = (by: number) => link.moves.startMove({ pos: { x, y }, target: { x, y: y + by }, rad: 1, movePathType: MovePathType.TARGET_PATH })
  move(10)
  move(20)
  // Twice the 200 ms after which an unanswered move is reported, so a timer that was left running
  // would have fired.
  await battle.wait(400)
  expect(slow).not.toHaveBeenCalled()
  // Swallows just the next notification: the third move doesn't reach the server, no echo comes,
  // and its timer runs out.
  vi.spyOn(link, 'NotifySyncFrame').mockImplementationOnce(() => {})
  move(30)
  await battle.wait(400)
  expect(slow).toHaveBeenCalledOnce()

  // In debug mode the delay is 200 + 2 instead of a random one. Going back from the newest ping,
  // 40 is raised to 202, 300 stays, and the three missing ones count as 0 and become 202.
  DebugValue.isDebug = true
  CombatApi.pingValueList = [300, 40]
  link.networkDelay()
  DebugValue.isDebug = false
  expect(CombatApi.pingValueList).toEqual([202, 300, 202, 202, 202])
  await battle.leave()
})

it('counts each try to pick something up, also a refused one', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [801] })
  const games = GlobalValue.userInfo.getModeData(GameModeID.free)
  const { humanGameCnt } = games
  games.humanGameCnt = 0
  // The counts belong to the global user info, which outlives this battle.
  onTestFinished(() => void Object.assign(games, { humanGameCnt }))
  const { bags } = battle.match
  const item = bags.newItem(battle.seat.bags.item[0]!.row)
  const codes: unknown[] = []
  bags.putDown(item, battle.seat.hero.pos)
  await battle.frames(2)
  // No item has the key 999, so that try is refused with code 1; the real one gets 0. Both are
  // counted, hence 2.
  for (const key of [999, item.uid]) CombatApi.link.requests.pickItem(key, item.row.id, undefined, ({ code }) => codes.push(code))
  await battle.frames(3)
  expect([codes, CombatApi.battleProxy.pickItemNum]).toEqual([[1, 0], 2])
  expect([CombatApi.creator.getEntity(item.uid), CombatApi.battleProxy.getMyRoleInfo()?.getItemByUid(item.uid)?.bag]).toEqual([undefined, 'item'])
  await battle.leave()
})

it("drops the other camp's chat lines", async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_NOTICE_UI')
  const [friend, ghost] = [1, 2].map((camp) => CombatApi.battleProxy.getRolesByCamp(camp).at(-1)!.userID)
  const lines: [BattleChatChannel, string][] = [
    [BattleChatChannel.Camp, friend],
    [BattleChatChannel.Camp, ghost],
    [BattleChatChannel.Camp, 'nobody'],
    [BattleChatChannel.Entire, ghost],
  ]
  for (const [i, [channel, userID]] of lines.entries()) await play(battle, 'BATTLE_BRO_CHANNEL', { channel, userID, desc: `line ${i}` })
  expect(calls('addBarrageNotice')).toMatchObject([[{ desc: 'line 0', barrageType: 0 }], [{ desc: 'line 3' }]])
  await battle.leave()
})

it('answers by itself in a battle that the client simulates, and refuses a second rescue while one runs', async () => {
  const battle = await enterBattle({ quiet: true })
  const { battleProxy } = CombatApi
  const { instanceTypeData } = battleProxy
  // The new object inherits all settings and overrides one, so the original stays unchanged and
  // can be put back below.
  battleProxy.instanceTypeData = Object.create(instanceTypeData, { guideClientBattle: { value: true } })
  const simulation = battle.hero.addComponent(CombatApi.creator.getComp(GuideClientBattleComp))
  const { requests } = CombatApi.link
  const codes: unknown[] = []
  for (let i = 0; i < 2; i++) requests.rescue({ radian: 0, targetHeroUid: 2 }, ({ code }) => codes.push(code))
  requests.openDoor('door_11', ({ code }) => codes.push(code))
  requests.knowFiveElem('AI1')
  battleProxy.instanceTypeData = instanceTypeData
  // Checked before any frame has passed, because the simulation's answers come at once. The first
  // rescue leaves its route marked as running, so the second gets code 1; the door has another
  // route and gets 0.
  expect([codes, simulation.requestDataList.at(-1)]).toMatchObject([[0, 1, 0], { data: { doorId: 'door_11' }, msgRoute: 'BATTLE_BOR_OPEN_DOOR_FINISH' }])
  // Gives the match time to reply as well: no callback may run a second time.
  await battle.frames(3)
  expect([codes.length, battle.sent('knowFiveElem')]).toEqual([3, []])
  await battle.leave()
})

it('keeps walking heroes with the server when replies and frames come 150 ms and more late, unevenly', async () => {
  const battle = await enterBattle({ seed: 3 })
  let delay = 0
  delayMessages(battle, () => delay)
  const farthest = () => Math.max(...battle.match.seats.map(({ userID, hero }) => distance(battle.heroOf(userID).positionComp, hero.pos)))
  // Each round changes the delay while everyone walks and turns the stick by 0.9 radians, almost a
  // full circle over the eight rounds. With a delay of 150 ms a hero may be 2 * 0.3 * 250 = 150
  // units off, with 900 ms 600 units.
  for (const [i, ms] of [150, 420, 160, 260, 900, 180, 330, 150].entries()) {
    delay = ms
    battle.steer(i * 0.9)
    await battle.wait(ms + 1000)
    // Nobody is faster than 300 units a second, and a wrong guess may point the opposite way.
    expect(farthest()).toBeLessThan(2 * 0.3 * (ms + 100))
  }
  // Once the player and the others stand still, the last messages have to bring every hero to
  // within 2 units of the server's position.
  battle.release()
  battle.match.quiet = true
  await battle.wait(1000)
  expect(farthest()).toBeLessThan(2)
  // Lets messages that are still held back arrive before the battle is left.
  delay = 0
  await battle.wait(300)
  await battle.leave()
})

function distance(a: Vec2, b: Vec2): number {
  return Math.hypot(a.x - b.x, a.y - b.y)
}
