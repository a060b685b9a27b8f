/*
 * Checks how `StartUpQueue` handles failing and stalling tasks. The fake view and the callbacks
 * write to `seen`, which is emptied before each test, so that the order of messages can be
 * compared.
 */
import { beforeEach, expect, it } from 'vitest'
import type { StartUpTask } from '#app/StartUpQueue'
import { StartUpQueue } from '#app/StartUpQueue'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'

registerScene('empty', () => {})
const ports = headlessPorts()
app.boot(ports, 'empty')

const seen: string[] = []
let retry = () => {}
const view = {
  showFailure(again: () => void) {
    seen.push('failed')
    retry = again
  },
  showDelay: () => seen.push('stalled'),
  hide: () => {
    // Recorded only if a delay was showing, because `hide` may also come when there is nothing to
    // hide.
    if (seen.at(-1) === 'stalled') seen.push('goes on')
  },
}
const task = (flag: string, group: number, run: StartUpTask['run']): StartUpTask => ({ flag, group, weight: 1, run })
/**
 * A real `setImmediate`, by which time the pending promise callbacks have run.
 */
const turn = () => new Promise((done) => setImmediate(done))

beforeEach(() => {
  seen.length = 0
})

it('a retry runs only the failed tasks again', async () => {
  const runs: string[] = []
  let online = false
  const load = (flag: string) => async () => {
    runs.push(flag)
    if (!online) throw new Error('offline')
  }
  const queue = new StartUpQueue(
    [task('a', 1, load('a')), task('b', 1, load('b')), task('c', 1, async () => void runs.push('c')), task('d', 2, load('d'))],
    view,
    () => seen.push('complete'),
    () => {},
  )
  queue.start()
  await turn()
  expect(seen).toEqual(['failed'])
  retry()
  await turn()
  expect(seen).toEqual(['failed', 'failed'])
  online = true
  retry()
  await turn()
  expect(seen).toEqual(['failed', 'failed', 'complete'])
  // c succeeded at first and isn't repeated; d, in group 2, waits until all of group 1 is done.
  expect(runs).toEqual(['a', 'b', 'c', 'a', 'b', 'a', 'b', 'd'])
})

it('shows a message while there is no progress', async () => {
  let report = (_fraction: number) => {}
  let finish = () => {}
  const run: StartUpTask['run'] = (progress) => {
    report = progress
    return new Promise((done) => {
      finish = done
    })
  }
  const queue = new StartUpQueue(
    [task('slow', 1, run)],
    view,
    () => seen.push('complete'),
    () => {},
  )
  queue.start()
  ports.clock.advance(20_000)
  report(0.1)
  // Only 20 seconds after the last progress, though 40 have passed in all; 20 more without
  // progress bring up the delay.
  ports.clock.advance(20_000)
  expect(seen).toEqual([])
  ports.clock.advance(20_000)
  report(0.2)
  expect(seen).toEqual(['stalled', 'goes on'])
  finish()
  await turn()
  // Nothing may follow once the queue is complete.
  ports.clock.advance(60_000)
  expect(seen).toEqual(['stalled', 'goes on', 'complete'])
})
