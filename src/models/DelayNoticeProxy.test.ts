/*
 * Checks the popup queues through the registered proxy, from the start of an entry to the deletion
 * of its cookie. Handlers write their turns to one shared list, so the expected arrays show the
 * order of starts as well as which popups ran. The tests share the proxy, its cookie counter and
 * that list, which are therefore reset before each test.
 */
import { beforeEach, expect, it } from 'vitest'
import { MVCMgr } from '#framework/MVCMgr'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { startModels } from '#models/testing'
import { current } from '#platform/engine/current'
import { Notification } from '#platform/notify/Notification'

const { STATE_NORMAL, STATE_LOGIN, STATE_SETTLEMENT } = DelayNoticeProxy
const { heard } = startModels()
const queues = MVCMgr.delayProxy
const ran: string[] = []
/** Notes its turn and keeps it. */
const popup = (name: string) => (cookie: number) => ran.push(`${name} ${cookie}`)

beforeEach(() => {
  // Entries left by the last test must go before the counter restarts, or new cookies could equal
  // theirs. Emptying can also call `missed` handlers, so `ran` is cleared last.
  for (const state of [STATE_NORMAL, STATE_LOGIN, STATE_SETTLEMENT] as const) queues.delDelayNoticeByState(state)
  DelayNoticeProxy.RanddomCookie = 0
  ran.length = 0
})

it('popups of a queue follow each other, those of other queues do not wait', () => {
  const cookies = [
    queues.addDelayHandler(popup('a')),
    queues.addDelayHandler(popup('b')),
    queues.addDelayHandler(popup('c')),
    queues.addDelayHandler(popup('login'), null, STATE_LOGIN),
  ]
  expect(cookies).toEqual([1, 2, 3, 4])
  expect(ran).toEqual(['a 1', 'login 4'])

  // Cookie 2 still waits behind 1, so its removal starts nothing, and 3 is next once 1 ends.
  expect(queues.delDelayNotice(2)).toBe(true)
  expect(ran).toHaveLength(2)
  expect([queues.delDelayNotice(1), queues.delDelayNotice(1), queues.delDelayNotice(99), queues.delDelayNotice(undefined)]).toEqual([true, false, false, false])
  expect(ran).toEqual(['a 1', 'login 4', 'c 3'])
})

it('entries that end at once are followed by the next ones within the same call', () => {
  const skip = (name: string) => (cookie: number) => {
    ran.push(name)
    queues.delDelayNotice(cookie)
    ran.push(`/${name}`)
  }
  const blocker = queues.addDelayHandler(() => {})
  queues.addDelayHandler(skip('a'))
  queues.addDelayHandler(skip('b'))
  queues.addDelayHandler((cookie) => {
    queues.addDelayHandler(popup('added while running'))
    queues.delDelayNotice(cookie)
  })
  queues.delDelayNotice(blocker)
  // The calls nest: deleting a's cookie starts b before a returns, hence '/b' precedes '/a'. Entry
  // 5 is added while 4 runs, so it starts only when 4 is deleted.
  expect(ran).toEqual(['a', 'b', 'added while running 5', '/b', '/a'])
})

it('an error in a popup is reported and doesn’t block the queue', () => {
  const errors: unknown[] = []
  current.report = (error) => errors.push(error)
  queues.addDelayHandler(() => {
    throw new Error('no such window')
  })
  // The failed entry, cookie 1, was already removed inside its own add call, so this one starts at
  // once.
  queues.addDelayHandler(popup('next'))
  expect([errors.map(String), ran]).toEqual([['Error: no such window'], ['next 2']])
})

it('an emptied queue tells the popups that still wait, and accepts the next one, even if one is still on the screen', () => {
  const missed = (name: string) => () => ran.push(`missed ${name}`)
  const shown = queues.addDelayHandler(popup('shown'), null, STATE_NORMAL, missed('shown'))
  queues.addDelayHandler(popup('dropped'), null, STATE_NORMAL, missed('dropped'))
  queues.delDelayNoticeByState(STATE_NORMAL)
  queues.addDelayHandler(popup('new'))
  // The running entry gets no `missed` call, and its late deletion finds nothing, so it can't end
  // 'new'.
  expect([queues.delDelayNotice(shown), ran]).toEqual([false, ['shown 1', 'missed dropped', 'new 3']])
  // Without a queue for the state, no cookie is drawn.
  expect(queues.addDelayHandler(popup('lost'), null, 'STATE_OTHER' as typeof STATE_LOGIN)).toBeUndefined()
})

it('a notification can wait as well, and be replaced meanwhile', () => {
  const blocker = queues.addDelayHandler(() => {})
  const cookie = queues.addDelayNotice(new Notification('HELLO', 'old', 'kind'))
  // Only the data is swapped: the entry keeps its place and its cookie.
  expect(queues.upDataDelayNotice(new Notification('HELLO', 'new', 'kind'))).toBe(true)
  expect(queues.upDataDelayNotice(new Notification('OTHER', 'new', 'kind'))).toBe(false)
  heard()
  queues.delDelayNotice(blocker)
  expect(heard()).toEqual([['HELLO', { cookie, dataObj: 'new' }]])
})
