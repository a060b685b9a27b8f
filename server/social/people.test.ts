import { afterEach, expect, test, vi } from 'vitest'
import { GameModeID } from '#common/define/Enums'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { logBattle } from '#server/battle/booking'
import type { LocalServer, ServerOptions } from '#server/index'
import { startLocalServer } from '#server/index'
import { fullCombatLogOf } from '#server/records/pastBattles'
import { TestClient } from '#server/testing'

const ports = headlessPorts()
registerScene('empty', () => {})
app.boot(ports, 'empty')
for (const name of ['log', 'error', 'groupCollapsed'] as const) vi.spyOn(console, name).mockImplementation(() => {})

let server: LocalServer
const clients: TestClient[] = []

afterEach(async () => {
  for (const client of clients.splice(0)) client.stopListening()
  await server.close()
})

async function start(options: ServerOptions): Promise<void> {
  server = await startLocalServer({ port: 0, isBare: false, log: () => {}, ...options })
}

async function meet(uid: string): Promise<TestClient> {
  const client = await TestClient.logIn(server, ports.clock, uid)
  clients.push(client)
  return client
}

test('only residents and seasoned guests have battles from before their first day here, below what they have played since', async () => {
  await start({ guest: 'human' })
  const { player } = await meet('lin')
  player.userInfo.modeData = { [GameModeID.free]: { totalGameCnt: 60 } }
  expect(fullCombatLogOf(player, server.game)).toEqual([])
  expect(fullCombatLogOf(server.game.residents[0], server.game)).toHaveLength(8)

  server.game.options.guest = 'seasoned'
  const { player: guest } = await meet('mei')
  const played = { id: 1, startTime: server.game.seconds }
  logBattle(guest, played)
  const log = fullCombatLogOf(guest, server.game)
  expect([log.length, log[0], log.slice(1).every(({ endTime }) => endTime < guest.userInfo.loginTime)]).toEqual([9, played, true])
})
