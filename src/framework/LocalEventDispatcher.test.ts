/*
 * Checks the order in which a bus calls its listeners when they dispatch or add listeners during a
 * dispatch, and how listeners are removed.
 */
import { expect, it } from 'vitest'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'

it('calls everybody in order, one-shot listeners only once', () => {
  const bus = LocalEventDispatcher.getInst('Global')
  const calls: string[] = []
  bus.once('RESIZE', (data) => {
    calls.push(`first ${data}`)
    bus.dispatchEvent('RESIZE', 'nested')
  })
  bus.addEventListener('RESIZE', (data) => calls.push(`always ${data}`))
  bus.once('RESIZE', (data) => {
    calls.push(`last ${data}`)
    bus.addEventListener('RESIZE', () => calls.push('late'))
  })
  // The first listener dispatches again before the others have heard 1, so the nested round uses
  // up the last one-shot and already reaches the listener it adds. The outer round then goes on
  // with those that are left.
  bus.dispatchEvent('RESIZE', 1)
  expect(calls).toEqual(['first 1', 'always nested', 'last nested', 'late', 'always 1', 'late'])
})

it('removes by function and object, and a disposed bus starts empty', () => {
  const bus = LocalEventDispatcher.getInst('Bag')
  const me = { heard: 0 }
  function hear(this: typeof me): void {
    this.heard++
  }
  bus.addEventListener('OPEN', hear, me)
  // Another object, so nothing is removed and the next dispatch is still heard.
  bus.removeEventListener('OPEN', hear, {})
  bus.dispatchEvent('OPEN')
  bus.removeEventListener('OPEN', hear, me)
  bus.dispatchEvent('OPEN')
  expect(me.heard).toBe(1)

  bus.addEventListener('OPEN', hear, me)
  LocalEventDispatcher.disposeInst('Bag')
  LocalEventDispatcher.getInst('Bag').dispatchEvent('OPEN')
  expect(me.heard).toBe(1)
})
