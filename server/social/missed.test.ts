import { EventEmitter } from 'node:events'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WebSocket } from 'ws'
import type { LocalServer } from '#server/index'
import { startLocalServer } from '#server/index'
import { Peer } from '#server/Peer'
import { USUAL_ROOM } from '#server/residentRooms'
import { pushInvitation } from '#server/social/invitations'
import { pushMissedLines } from '#server/social/missedLines'
import { leaveLine, takeUnread, unreadOf } from '#server/social/privateLines'

const PAGE_CLOSED = 1001
const LINE_BROKEN = 1006

let server: LocalServer

beforeEach(async () => {
  server = await startLocalServer({ port: 0, isBare: false, heartbeat: 2, log: () => {} })
})
afterEach(() => server.close())

/** A client that confirms nothing. */
function enter(uid: string) {
  const { game } = server
  const socket = Object.assign(new EventEmitter(), { OPEN: 1, readyState: 1, send() {}, ping() {}, close() {}, terminate() {} })
  const peer = new Peer('connector', { host: 'localhost', isEncrypted: false, address: uid }, socket as unknown as WebSocket, game)
  game.signIn(peer, { uid, name: uid })
  return { player: game.accountOf(uid)!, end: (code: number) => socket.emit('close', code) }
}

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
  for (const { player } of [mei, wang]) pushInvitation(player, lin.player, game.rooms.create(player, USUAL_ROOM), game)
  lin.end(LINE_BROKEN)
  game.rooms.leave(wang.player)
  enter('lin')
  const push = vi.spyOn(game, 'push')
  pushMissedLines(lin.player, game)
  expect(push.mock.calls).toMatchObject([[lin.player, 'MSG_INVITE', { sendId: mei.player.userID }]])
})
