/*
 * Breaks the login and the heartbeat of a local server at named steps, through faults put on its
 * game, and checks that the client gets over them. Both tests share one server, and the second
 * changes its heartbeat setting without putting it back, so their order matters.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { Site } from './Site'
import { VISITOR_TIMEOUT_MS } from './Visitor'

const GATE_FAILED = '网关登录失败，请重新登录'
const FAILED = '登录失败，请重新登录'

let site: Site

beforeAll(async () => {
  site = await Site.open()
})

afterAll(() => site.close())

test('a cut connection at any step of the login shows a message with a retry button, and the last try succeeds', async () => {
  const { faults } = site.server.game
  const visitor = await site.visit()
  await visitor.tap('btnCloseWeb')
  await visitor.waitUntilGone('btnCloseWeb')
  await visitor.tap('btnCheck')
  const cuts: [at: string, afterGate: boolean, words: string][] = [
    ['gate:open', false, GATE_FAILED],
    ['gate:handshake', false, GATE_FAILED],
    ['gate.gateHandler.entry', false, GATE_FAILED],
    ['gate.gateHandler.loginConnector', true, '服务器断开，请重新登录'],
    ['connector:handshake', true, FAILED],
    ['connector.entryHandler.entry', true, FAILED],
  ]
  for (const [at, afterGate, words] of cuts) {
    // The later steps are reached only once the gate has been asked, so that comes before the
    // fault is set.
    if (afterGate) await visitor.askGate()
    faults.add({ at, drop: true })
    await visitor.tap('comClick')
    await visitor.waitForText(words)
    // The wait begins together with the tap, since the retry reloads the page and a load that came
    // first would be missed.
    await Promise.all([visitor.page.waitForEvent('load'), visitor.tap('sureBtn')])
  }
  await visitor.logInAgain()
  expect(visitor.errors).toEqual([])
  await visitor.page.close()
})

test('client and server exchange heartbeats, and the client reconnects when the server sends none', async () => {
  const { game } = site.server
  game.options.heartbeat = 4
  const visitor = await site.visit()
  await visitor.logIn()
  // Spied on from after the login, so only later steps count; the real method still runs.
  const steps = vi.spyOn(game.faults, 'take')
  const reaches = (step: string, times: number) => vi.waitUntil(() => steps.mock.calls.filter(([at]) => at === step).length >= times, VISITOR_TIMEOUT_MS)
  await reaches('connector:heartbeat', 2)
  game.faults.add({ at: 'connector:heartbeat' })
  await reaches('connector.reconnectHandler.reconnect', 1)
  expect(visitor.errors).toEqual([])
})
