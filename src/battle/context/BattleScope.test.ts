/*
 * Checks how a `BattleScope` ends what it has started. One test covers listeners on three kinds of
 * source, timers, a tween and a guarded callback; the other covers the order of the close steps
 * and an error in one of them.
 */
import { beforeAll, expect, it, vi } from 'vitest'
import { BattleScope } from '#battle/context/BattleScope'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { current } from '#platform/engine/current'
import { countTimers } from '#platform/engine/time'
import { countTweens } from '#platform/engine/tween'
import { headlessPorts } from '#platform/headless/index'
import { Facade } from '#platform/notify/Facade'
import { Emitter } from '#platform/util/Emitter'

const ports = headlessPorts()
beforeAll(() => {
  current.ports = ports
})

it('silences everything before it disposes, and starts nothing afterwards', () => {
  const scope = new BattleScope()
  const heard = vi.fn()
  const [facade, bus, node] = [Facade.of('scope'), LocalEventDispatcher.getInst('scope'), new Emitter()]
  // Each source sends its own number, so the calls of `heard` tell which of them got through.
  const shout = () => {
    facade.sendNotification('note', 1)
    bus.dispatchEvent('note', 2)
    node.emit('note', 3)
  }
  const start = () => {
    for (const source of [facade, bus, node]) scope.listen(source, 'note', heard)
    scope.once(heard, 100)
    scope.every(heard, 100)
  }
  start()
  scope.tween({ x: 0 }).to(1, { x: 1 }).start()
  const answer = scope.guard(heard)
  // Shouts during the closing. The listeners must be gone before the close steps run, or `heard`
  // would get three more calls.
  scope.own({ dispose: shout })
  shout()
  expect(heard.mock.calls).toEqual([[1], [2], [3]])

  scope.close()
  // On a closed scope `listen` subscribes and unsubscribes at once, and the timer methods return 0
  // without starting.
  start()
  shout()
  answer()
  ports.clock.advance(500)
  expect([heard.mock.calls.length, countTimers(), countTweens(), facade.numObservers]).toEqual([3, 0, 0, 0])
})

it('disposes the newest first, once, and goes on after one that throws', () => {
  const report = vi.spyOn(current, 'report').mockImplementation(() => {})
  const scope = new BattleScope()
  const order: string[] = []
  scope.own({ dispose: () => order.push('model') })
  scope.onClose(() => {
    throw new Error('broken')
  })
  scope.own({ dispose: () => order.push('engine') })
  scope.close()
  scope.close()
  // Owned after the closing, so it is disposed on the spot.
  scope.own({ dispose: () => order.push('latecomer') })
  expect([order, report.mock.calls.length]).toEqual([['engine', 'model', 'latecomer'], 1])
})
