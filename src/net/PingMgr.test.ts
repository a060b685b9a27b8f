/*
 * Drives `PingMgr` through whole collections on a clock that the tests move. For phones a fake
 * `OpenTarnApi` supplies the samples; for browsers real connections go to a local server.
 * `measure` starts a collection, `settle` or `clock.until` runs it to its end, and the results are
 * read from the manager or from `reported`. The tests share one manager, and a published
 * `OpenTarnApi` stays until it is removed, so their order can matter.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { GlobalValue } from '#common/GlobalValue'
import { CMD } from '#net/CMD'
import { netHooks } from '#net/netHooks'
import { PingMgr } from '#net/PingMgr'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { countTimers } from '#platform/engine/time'
import { headlessPorts } from '#platform/headless/index'
import { globals } from '#platform/util/globals'
import { startLocalServer } from '#server/index'

const ports = headlessPorts()
const { clock, facts } = ports
registerScene('empty', () => {})
app.boot(ports, 'empty')
clock.frame()
vi.spyOn(console, 'log').mockImplementation(() => {})

const ping = PingMgr.instance
const reported: unknown[] = []
CMD.instance.sendClientRequest = (route, body) => reported.push([route, body])

function measure(hosts: object[]): void {
  GlobalValue.userInfo = { battleServerPingInfo: hosts } as unknown as typeof GlobalValue.userInfo
  ping.startPingCollect()
}

beforeEach(() => {
  reported.length = 0
  Object.assign(facts, { isNative: false, os: 'other' })
})

/** Waits until the collection has nothing left to do. */
async function settle(): Promise<void> {
  // Each round is one tick, followed by a turn for promises, so that an answer can end its task
  // before the next tick. The collection's timer is gone once no task runs; after 2000 ms the wait
  // gives up.
  for (let i = 0; i < 100 && countTimers() > 0; i++) {
    clock.advance(20)
    await Promise.resolve()
  }
  expect(countTimers()).toBe(0)
}

// [30, 50, 40] gives (120 - 50) / 2 = 35. A sample of -1 becomes 9999 and is then the largest,
// which is dropped: (10069 - 9999) / 2 = 35. Two failures leave one 9999.
test.each<[string, 'android' | 'ios', number[], number | undefined]>([
  ['the mean without the largest', 'android', [30, 50, 40], 35],
  ['a failure that counts as largest', 'android', [30, -1, 40], 35],
  ['nothing but failures', 'android', [-1, -1], 9999],
  ['a single sample as it is', 'android', [150], 150],
  ['all samples at once', 'ios', [30, 50, 40], 35],
])('phones: %s', async (_name, os, samples, result) => {
  Object.assign(facts, { isNative: true, isMobile: true, os })
  const values = [...samples]
  // iOS asks once for all samples, Android once for each, so there a copy of the list is used up
  // one by one.
  globals.publish('OpenTarnApi', { cancelAllPings() {}, pingAsync: async () => (os === 'ios' ? samples : values.shift()) })
  measure([{ host: 'a.example', port: 1, pingNum: samples.length }])
  await settle()
  expect(ping.getPingCacheList()).toEqual([{ ip: 'a.example', ping: result }])
  expect(reported).toEqual([['WispwoldArea.matchHandler.updatePingList', { pingList: [{ ip: 'a.example', ping: result }] }]])
})

test('at most four pings run at once', async () => {
  Object.assign(facts, { isNative: true, isMobile: true, os: 'android' })
  const waiting: ((ms: number) => void)[] = []
  globals.publish('OpenTarnApi', { cancelAllPings() {}, pingAsync: () => new Promise((resolve) => waiting.push(resolve)) })
  measure([1, 2, 3].map((n) => ({ host: `h${n}`, port: 1, pingNum: 3 })))
  clock.advance(100)
  expect(waiting).toHaveLength(4)
  for (let i = 0; i < 9; i++) {
    // One answer frees one place and the tick after it fills that place, so `waiting[i]` exists by
    // the time the loop gets there.
    waiting[i](20)
    await Promise.resolve()
    clock.advance(20)
  }
  await settle()
  expect(ping.getPingCacheList().map(({ ip }) => ip)).toEqual(['h1', 'h2', 'h3'])
})

test('answers that come after the start of the next measurement are ignored', async () => {
  Object.assign(facts, { isNative: true, isMobile: true, os: 'android' })
  const waiting: ((ms: number) => void)[] = []
  globals.publish('OpenTarnApi', { cancelAllPings() {}, pingAsync: () => new Promise((resolve) => waiting.push(resolve)) })
  for (let round = 0; round < 2; round++) {
    measure([{ host: 'a.example', port: 1, pingNum: 2 }])
    clock.advance(20)
  }
  // The first two answers belong to the first round. If they counted, a result of 9999 would
  // appear; the other two give (50 - 30) / 1 = 20.
  for (const [i, ms] of [-1, -1, 20, 30].entries()) waiting[i](ms)
  await settle()
  expect(ping.getPingCacheList()).toEqual([{ ip: 'a.example', ping: 20 }])
})

test('a browser opens connections of its own for pings; unreachable hosts get no result and don’t delay the others', async () => {
  globals.remove('OpenTarnApi')
  const server = await startLocalServer({ port: 0, log() {} })
  server.game.faults.add({ at: 'battle:handshake', reply: { code: 500 } })
  const there = { host: 'localhost', port: server.ports.battle, pingNum: 3 }
  measure([there, there, { host: 'localhost', port: 1, pingNum: 3 }])
  await clock.until(() => countTimers() === 0)
  // Three entries name localhost, but the refused handshake and port 1 yield no result.
  expect(ping.getPingCacheList()).toEqual([{ ip: 'localhost', ping: expect.any(Number) }])
  expect(ping.getPingCacheList()[0].ping).toBeLessThan(150)
  await server.close()
})

test('a refused ping counts as failed, and the player sees the reason', async () => {
  const toast = vi.spyOn(netHooks, 'toast').mockImplementation(() => {})
  const server = await startLocalServer({ port: 0, log() {} })
  // Both samples have to fail: a single failure would be dropped as the largest.
  server.game.faults.add({ at: 'clientHostPing.clientHostPingHandler.getPing', reply: { code: 1, errMsg: '太忙了' }, times: 2 })
  measure([{ host: 'localhost', port: server.ports.battle, pingNum: 2 }])
  await clock.until(() => countTimers() === 0)
  expect(ping.getPingCacheList()).toEqual([{ ip: 'localhost', ping: 9999 }])
  expect(toast).toHaveBeenCalledWith('太忙了')
  await server.close()
})

test('rates hosts by their results; without any result all count as bad, except on iOS', () => {
  ping.setPingCacheList([])
  expect([ping.hostIsBad('a'), ping.allHostIsBad()]).toEqual([true, true])
  ping.setPingCacheList([
    { ip: 'a:2005', ping: 150 },
    { ip: 'b:2005', ping: 149 },
    { ip: '10.0.0.12', ping: 150 },
  ])
  expect([ping.hostIsBad('a'), ping.hostIsBad('b'), ping.hostIsBad('10.0.0.1'), ping.allHostIsBad()]).toEqual([true, false, false, false])
  Object.assign(facts, { isNative: true, os: 'ios' })
  expect(ping.hostIsBad('a')).toBe(false)
  // The first true relies on no earlier test having called `checkPing` on the shared manager.
  expect([ping.checkPing(), ping.checkPing()]).toEqual([true, false])
  // Exactly 600000 ms wouldn't do, because the interval has to be exceeded.
  clock.advance(600_001)
  expect(ping.checkPing()).toBe(true)
})
