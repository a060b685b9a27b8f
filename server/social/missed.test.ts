/*
 * Checks what a player still gets, and what he loses, when his connection ends and he comes back.
 * The tests run a local server but no network: `connect` gives the game a peer with a fake socket,
 * `enter` signs an account in through it, `end` closes it with a chosen code, and `comeBack` takes
 * the real reconnect route. Most of the outcomes are read from a spy on `game.push`, which is set
 * only after the setup so that earlier pushes don't count. Time is moved by replacing
 * `game.options.now`. A test that does so has to call the due work itself, such as `startDue` or
 * `removeAbsentMembers`.
 */
import { EventEmitter } from 'node:events'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WebSocket } from 'ws'
import { GameModeID, RoomState } from '#common/define/Enums'
import type { LocalServer } from '#server/index'
import { startLocalServer } from '#server/index'
import { Peer } from '#server/Peer'
import type { Player } from '#server/Player'
import { USUAL_ROOM } from '#server/residentRooms'
import { addMember, createCircle, sayInCircle } from '#server/social/circles'
import { transferGift } from '#server/social/gifts'
import { pushInvitation } from '#server/social/invitations'
import { pushMissedLines } from '#server/social/missedLines'
import { leaveLine, takeUnread, unreadOf } from '#server/social/privateLines'

/**
 * Standard WebSocket close codes. 1001 is sent by an endpoint that is going away, such as a page
 * being closed; 1006 is reported locally when the connection ends without a close frame.
 */
const PAGE_CLOSED = 1001
const LINE_BROKEN = 1006

let server: LocalServer

beforeEach(async () => {
  // Port 0 lets the system pick a free port, so that test files running side by side don't
  // collide.
  server = await startLocalServer({ port: 0, isBare: false, heartbeat: 2, battles: 'stepped', log: () => {} })
})
afterEach(() => server.close())

/** A client that confirms nothing. */
function connect(uid: string) {
  // `readyState` equals `OPEN`, so the socket looks connected, and `send` swallows what it gets.
  // The peer therefore has no sign that a push has arrived.
  const socket = Object.assign(new EventEmitter(), { OPEN: 1, readyState: 1, send() {}, ping() {}, close() {}, terminate() {} })
  const peer = new Peer('connector', { host: 'localhost', isEncrypted: false, address: uid }, socket as unknown as WebSocket, server.game)
  // The close event comes first, because it alone carries the code; `detach` isn't told how the
  // connection ended.
  const end = (code: number) => {
    socket.emit('close', code)
    server.game.detach(peer)
  }
  return { peer, end }
}

/**
 * A second call with the same uid gives the same account a new connection. The tests rely on this
 * when they go on using the `player` of the first call.
 */
function enter(uid: string) {
  const { game } = server
  const { peer, end } = connect(uid)
  game.signIn(peer, { uid, name: uid })
  return { player: game.accountOf(uid)!, peer, end }
}

/**
 * Reconnects with the cookie from the last login, unlike `enter`, which signs in anew.
 */
function comeBack({ uid, userInfo: { loginCookie } }: Player) {
  return server.game.answer(connect(uid).peer, 'connector.reconnectHandler.reconnect', { uid, loginCookie })
}

// A closed page had an orderly end, so the fetched line counts as read. After a broken line nobody
// knows whether the answer arrived, so the one line is unread again.
test.each([
  [PAGE_CLOSED, 0],
  [LINE_BROKEN, 1],
])('private lines that were fetched just before the connection ended with %i: %i are unread', (code, count) => {
  const [lin, mei] = [enter('lin'), enter('mei')]
  leaveLine(mei.player, lin.player, '在吗', server.game)
  expect(takeUnread(mei.player, lin.player, server.game)).toHaveLength(1)
  lin.end(code)
  expect(Object.values(unreadOf(lin.player))).toHaveLength(count)
})

test('an invitation that a dead line has swallowed comes after the reconnect, while its sender is in the room', () => {
  const { game } = server
  const [lin, mei, wang] = [enter('lin'), enter('mei'), enter('wang')]
  // Two invitations from two rooms, each with its sender as the only member. Both are sent while
  // Lin still seems connected.
  for (const { player } of [mei, wang]) pushInvitation(player, lin.player, game.rooms.create(player, USUAL_ROOM), game)
  lin.end(LINE_BROKEN)
  // Wang is no longer in his room, so the `holds` of his invitation gives false and only Mei's may
  // come.
  game.rooms.leave(wang.player)
  enter('lin')
  const push = vi.spyOn(game, 'push')
  pushMissedLines(lin.player, game)
  expect(push.mock.calls).toMatchObject([[lin.player, 'MSG_INVITE', { sendId: mei.player.userID }]])
})

test('what a friend has said in the room meanwhile comes after the room, whose screen shows it, and so does a red packet', async () => {
  const { game } = server
  const [lin, mei] = [enter('lin'), enter('mei')]
  game.rooms.enter(lin.player, game.rooms.create(mei.player, USUAL_ROOM), {})
  lin.end(LINE_BROKEN)
  expect(await game.answer(mei.peer, 'WispwoldArea.chatHandler.roomChat', { content: '还在吗' })).toEqual({ code: 0 })
  mei.player.userInfo.emoney = 9999
  // The gift goes to somebody else; Lin misses only the red packet that appears with it.
  expect(transferGift(mei.player, { giftID: 3, receiveUserID: '9001', num: 1 }, game)).toBeUndefined()
  const push = vi.spyOn(game, 'push')
  await comeBack(lin.player)
  // The room has to come first, because its screen shows the other two. These follow in the order
  // in which they were missed.
  const expected = ['msgReconnectEnterRoom', 'msgRoomChat', 'msgAppearRedPaper']
  expect(push.mock.calls.flatMap(([to, name]) => (to === lin.player && expected.includes(name) ? name : []))).toEqual(expected)
})

test('what others have said in a circle while a member had left the game comes at his next login, however much the world has talked since', async () => {
  const { game } = server
  const [lin, mei] = [enter('lin'), enter('mei')]
  const circle = createCircle(mei.player, game)
  addMember(circle, lin.player, game)
  // Lin's own line must not come back to him as news: `pushMissedLines` drops lines with the
  // player's own `userID` when it is given a kind.
  sayInCircle(circle, { circleID: circle.circleID, userID: lin.player.userID, content: '我先走了' }, game)
  lin.end(PAGE_CLOSED)
  sayInCircle(circle, { circleID: circle.circleID, userID: mei.player.userID, content: '明天见' }, game)
  // One more than MAX_MISSED. With a single limit for all kinds together, these 101 lines would
  // push Mei's circle line out of the list.
  for (let i = 0; i < 101; i++) await game.answer(mei.peer, 'WispwoldArea.chatHandler.worldChat', { content: `${i}` })
  const push = vi.spyOn(game, 'push')
  enter('lin')
  game.emit(lin.player, { type: 'login', count: 1 })
  // The pattern also matches `msgWorldChat`, and the comparison below checks the number of calls,
  // so a world line that came after the login would fail the test.
  const heard = push.mock.calls.filter(([to, name]) => to === lin.player && /Chat|CircleEnter/.test(name))
  expect(heard).toMatchObject([
    [lin.player, 'msgSmallCircleEnter', { circleID: mei.player.userID }],
    [lin.player, 'msgSmallCircleChat', { content: '明天见' }],
  ])
})

// The two numbers are seconds from the start: the clock when the lines are lost, and the clock
// from which the search is watched. In the second row the loss lies an hour in the future once the
// clock is right again.
test.each([
  ['all have lost their lines for long', ['lin', 'mei'], 0, 60],
  ['the clock of this computer was ahead when one lost his line', ['lin'], 3600, 0],
])('a search waits ten seconds for friends who are away, also if %s', async (_how, lost, before, after) => {
  const { game } = server
  const start = game.now()
  // Sets the clock, starts what is due and tells whether the room is still searching. `room` is
  // declared further down, so this can't be called before that.
  const startDueAfter = (seconds: number) => {
    game.options.now = () => start + 1000 * seconds
    game.matchmaker.startDue()
    return game.matchmaker.isWaiting(room)
  }
  const [lin, mei] = [enter('lin'), enter('mei')]
  const room = game.rooms.create(mei.player, USUAL_ROOM)
  game.rooms.enter(lin.player, room, {})
  room.setStatus(lin.player, RoomState.ready)
  expect(game.matchmaker.enter(room, mei.player)).toBeUndefined()
  game.options.now = () => start + 1000 * before
  for (const one of [lin, mei]) if (lost.includes(one.player.uid)) one.end(LINE_BROKEN)
  game.options.now = () => start + 1000 * after
  // In the first row Mei is away too and returns at 60 s. The ten seconds count from there: still
  // waiting at 60 and 69, started at 70. In the second row she has stayed, and the same steps are
  // 0, 9 and 10.
  if (!game.isOnline(mei.player)) await comeBack(mei.player)
  expect([startDueAfter(after), startDueAfter(after + 9), startDueAfter(after + 10)]).toEqual([true, true, false])
  // The match begins with Mei alone; the wait doesn't bring Lin in.
  expect([game.battles.has(mei.player), game.battles.has(lin.player)]).toEqual([true, false])
})

// The long limit holds while nobody who is connected waits for him, the short one in a search or
// with a friend present. The endings of the names choose the setup, and 'friends' doesn't end with
// 'friend', so each row takes its own branch.
test.each([
  ['alone', 3600],
  ['with his friends', 3600],
  ['in a search', 120],
  ['from a friend', 120],
])('who is away %s for more than %i s has lost his room, and reads why when he is back', async (how, limit) => {
  const { game } = server
  const [lin, mei] = [enter('lin'), enter('mei')]
  // Else his match would begin at once.
  lin.player.userInfo.modeData[GameModeID.free] = { humanNomalCnt: 2 }
  const room = game.rooms.create(lin.player, USUAL_ROOM)
  if (how.endsWith('search')) game.matchmaker.enter(room, lin.player)
  if (how.endsWith('friends')) game.rooms.enter(mei.player, room, {})
  let start = game.now()
  lin.end(LINE_BROKEN)
  if (how.endsWith('friends')) mei.end(LINE_BROKEN)
  // The clock counts milliseconds, so this is 1000 s: beyond the short limit, but within the long
  // one. Lin keeps his seat only if the 120 s begin when Mei enters.
  if (how.endsWith('friend')) {
    // As long as he was alone, nobody has waited for him.
    start += 1_000_000
    game.options.now = () => start
    game.rooms.enter(mei.player, room, {})
  }
  // The limit itself is still allowed, and one second more is not. The order matters, since a
  // removed member wouldn't come back for the second check.
  const hasRoom = [limit, limit + 1].map((seconds) => {
    game.options.now = () => start + 1000 * seconds
    game.rooms.removeAbsentMembers()
    return room.members.has(lin.player)
  })
  const push = vi.spyOn(game, 'push')
  await comeBack(lin.player)
  const read = push.mock.calls.flatMap(([to, name, body]) => (to === lin.player && name === 'tipConfirm' ? body?.content : []))
  expect([hasRoom, read]).toEqual([[true, false], ['你离开太久，已退出房间']])
})
