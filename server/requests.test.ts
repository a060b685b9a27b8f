/*
 * Checks that odd input from clients is reduced to what fits and does no harm further on. A table
 * runs `readRequest` by itself; the other tests log clients in to a local server and look at its
 * rooms and matches. Server, clients and logged lines are shared variables that `logIn` fills and
 * `afterEach` clears, so each test that needs a server has to call `logIn` first.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { CustomizeType, GameModeID, RoleType } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { Body } from '#server/answers'
import { battleHostOf } from '#server/battles'
import type { LocalServer } from '#server/index'
import { startLocalServer } from '#server/index'
import type { Peer } from '#server/Peer'
import { readRequest } from '#server/requests'
import { TestClient } from '#server/testing'

const ports = headlessPorts()
const { clock } = ports
registerScene('empty', () => {})
app.boot(ports, 'empty')
for (const name of ['log', 'error', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})

/** Too deep for JSON to be written again. */
const deep = JSON.parse('['.repeat(20_000) + ']'.repeat(20_000))
/**
 * Longer than every limit in the reader's table, even the 8000 characters of a card.
 */
const long = 'x'.repeat(58_000)

/**
 * One bad number costs the whole list `ids`, but an unknown field costs a record only that field.
 * `camp: [1]` is there because Number([1]) is 1: objects have to be refused before they are
 * converted. Depth is judged for a whole top-level field, so in `extra` the deep `clientData`
 * takes the valid `camp` with it.
 */
const cases: [what: string, sent: Body, read: Body][] = [
  ['ids come as numbers or as text', { boxId: '6', userID: 10001, uid: '53', itemId: 7 }, { boxId: 6, userID: '10001', uid: '53', itemId: 7 }],
  ['switches come as numbers or as true', { flag: true, value: 0, isClose: false }, { flag: 1, value: 0, isClose: 0 }],
  ['a place is a number or a point', { pos: 2, args: { pos: { x: 1.5, y: 2, z: 3 } } }, { pos: 2, args: { pos: { x: 1.5, y: 2 } } }],
  ['nothing is no value', { couponsRid: null, rid: undefined }, {}],
  ['an unknown field, and one that every record inherits', { ballast: 1, constructor: 1 }, {}],
  ['numbers that are none', { radian: Number.POSITIVE_INFINITY, amount: 1.5, id: 'x', camp: [1], target: { x: 'far', y: 1 } }, {}],
  ['a voice status that no client knows', { status: 9, voiceType: 'horn', args: { status: 'Mute' } }, { args: {} }],
  ['a list with one wrong entry', { ids: [1, 'x'], itemList: [{ rid: '1', amount: 2, ballast: long }] }, { itemList: [{ rid: '1', amount: 2 }] }],
  ['what is too deep', { microphone: deep, clientData: { deep }, args: deep, extra: { camp: 1, clientData: deep } }, {}],
  ['what is too long', { clientData: { long }, microphone: long, customizeData: { [long]: 1 }, content: long }, { content: long.slice(0, 1000) }],
  ['too many', { customizeData: Object.fromEntries(Array(99).fill(1).entries()), ids: Array(9999).fill(1) }, {}],
]

test.each(cases)('reads %s', (_what, sent, read) => expect(readRequest(sent)).toEqual(read))

let server: LocalServer
const logged: string[] = []
const lines: TestClient[] = []

// Any line that the server logs fails the test. `splice` empties the arrays while reading them, so
// that the next test starts with none.
afterEach(async () => {
  for (const line of lines.splice(0)) line.stopListening()
  await server?.close()
  expect(logged.splice(0)).toEqual([])
})

/**
 * The clients come back in the order of `uids`, as a copy, since `afterEach` empties `lines`. The
 * server reads its time from the headless clock.
 */
async function logIn(...uids: string[]): Promise<TestClient[]> {
  server = await startLocalServer({ port: 0, isBare: false, battles: 'stepped', seed: 1, now: () => clock.wall(), log: (line) => logged.push(line) })
  for (const uid of uids) lines.push(await TestClient.logIn(server, clock, uid))
  for (const { player } of lines) player.userInfo.modeData[GameModeID.free] = { humanNomalCnt: 2, ghostNomalCnt: 2 }
  return [...lines]
}

/** As a client of somebody's own would send it. */
function send({ player }: TestClient, operation: string, body: Body): Promise<Reply> {
  // Hands the body over as an object, without writing it as JSON, which `deep` would not survive.
  // The peer has only the two fields given here.
  return server.game.answer({ player, endpoint: 'connector' } as Peer, `WispwoldArea.${operation}`, body)
}

test('whatever a client sends for its seat, the match of all goes on to its end and can be watched', async () => {
  const [owner, guest, ghost] = await logIn('owner', 'guest', 'ghost')
  // A thousand times the 20 entries that `customizeData` may have, so the field counts as not
  // sent.
  const customizeData = Object.fromEntries(Array.from({ length: 20_000 }, (_, i) => [i, 0]))
  for (const customizeType of [CustomizeType.sticker, CustomizeType.reviveFx])
    await send(guest, 'customizeHandler.useCustomize', { customizeType, customizeData })
  await owner.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, mode: GameModeID.free } })
  await send(guest, 'matchHandler.enterTeamRoom', { roomID: 1, extra: { microphone: long, loudspeaker: [long] } })
  // With 1 the request is in order; with `deep` all of `extra` is dropped, camp and mode included.
  for (const microphone of [1, deep]) await send(ghost, 'matchHandler.createTeamRoom', { extra: { camp: RoleType.GHOST, mode: GameModeID.free, microphone } })
  await guest.matching('TeamRoomPrepare')
  for (const line of [owner, ghost]) expect(await line.matching('TeamRoomMatch')).toEqual({ code: 0 })
  server.game.matchmaker.startDue()
  const host = battleHostOf(guest.player, server.game)!
  // All three clients must sit in the one match found through the guest; the other seats are bots.
  expect(host.match.seats.filter(({ isBot }) => !isBot)).toHaveLength(3)
  for (const line of lines) await line.enter()
  // Everybody is ready before the first one prepares.
  for (const operation of ['readyOk', 'prepareBattle']) for (const line of lines) await line.battle(operation)
  while (!host.match.outcome) host.advance(100)
  expect(server.game.records.get(String(host.match.plan.battleID))).toBeDefined()
})

test('a room gives nobody a role that he lacks, or that belongs to the other camp', async () => {
  const [line] = await logIn('one')
  const { roleData } = line.player.userInfo
  const seatWith = async (role: number) => {
    // -1 is a whole number, so `readRequest` lets this skin through.
    await line.area('matchHandler.createTeamRoom', { extra: { camp: RoleType.HUMAN, mode: GameModeID.free, role, skin: -1 } })
    return server.game.rooms.of(line.player)?.members.get(line.player)?.roleID
  }
  expect(Object.keys(roleData)).toEqual(['101', '102', '301'])
  // 102 is his and human, so he gets it. He lacks 103, and 301 is his but belongs to the ghosts,
  // so both times he is seated as 101.
  expect([await seatWith(102), await seatWith(103), await seatWith(301)]).toEqual([102, 101, 101])
})
