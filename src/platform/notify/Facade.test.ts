/*
 * Checks who hears a notification, in which order, and how names are settled. All tests write to
 * one log and empty it with splice, so each starts clean. Facades outlive a test, as they are kept
 * by key, so each test uses a key of its own.
 */
import { expect, test } from 'vitest'
import { current } from '#platform/engine/current'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { Facade } from '#platform/notify/Facade'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'

const log: string[] = []

class Hearer extends Mediator {
  constructor(
    name: string,
    private readonly act: (note: Notification) => void = () => {},
  ) {
    super(name)
  }
  override listNotificationInterests(): string[] {
    return ['GO']
  }
  override handleNotification(note: Notification): void {
    log.push(this.getMediatorName())
    this.act(note)
  }
}

test('a delivery goes to those that were there when it began, less those removed meanwhile', () => {
  const facade = Facade.of('removal')
  facade.registerMediator(
    new Hearer('a', () => {
      // The running delivery still walks the list a, b, c. It skips b by its removed mark, and d
      // is only in the new list, so it first hears the second send.
      facade.removeMediator('a')
      facade.removeMediator('b')
      facade.registerMediator(new Hearer('d'))
    }),
  )
  for (const name of ['b', 'c']) facade.registerMediator(new Hearer(name))
  facade.sendNotification('GO')
  expect(log.splice(0)).toEqual(['a', 'c'])
  facade.sendNotification('GO')
  expect(log.splice(0)).toEqual(['c', 'd'])
})

test('a handler that throws is reported and stops nobody; a send inside a handler completes first', () => {
  const errors: unknown[] = []
  current.report = (error) => errors.push(error)
  const facade = Facade.of('errors')
  facade.registerMediator(
    new Hearer('thrower', (note) => {
      // The inner send runs to its end before this handler throws, so "broken 2" is reported
      // before "broken 1". It passes no type, hence "got 2 undefined".
      if (note.body === 1) facade.sendNotification('GO', 2)
      throw new Error(`broken ${note.body}`)
    }),
  )
  facade.registerMediator(new Hearer('other', (note) => log.push(`got ${note.body} ${note.type}`)))
  facade.sendNotification('GO', 1, 'kind')
  expect(log.splice(0)).toEqual(['thrower', 'thrower', 'other', 'got 2 undefined', 'other', 'got 1 kind'])
  expect(errors.map(String)).toEqual(['Error: broken 2', 'Error: broken 1'])
})

test('names come from the argument, the static name or the class; a taken mediator name changes nothing', () => {
  class SurveyProxy extends BaseProxy {}
  class Named extends BaseProxy {
    static override NAME = 'OtherName'
  }
  const facade = Facade.of('names')
  const proxy = new Named()
  facade.registerProxy(proxy)
  facade.registerProxy(new SurveyProxy())
  // The static name goes before the class name, so nothing is found under "Named".
  expect([facade.retrieveProxy('OtherName'), facade.retrieveProxy('SurveyProxy') !== null, facade.retrieveProxy('Named')]).toEqual([proxy, true, null])

  const first = new Hearer('same')
  const second = new Hearer('same')
  facade.registerMediator(first)
  facade.registerMediator(second)
  expect([facade.retrieveMediator('same'), second.wasRegistered]).toEqual([first, false])
  facade.removeMediator('same')
  // The mark stays true after removal, so it doesn't tell whether a mediator is registered now.
  expect([first.wasRegistered, facade.removeMediator('same')]).toEqual([true, null])
  facade.registerMediator(first)
  // One entry in the log shows that the first subscription went with the removal. Otherwise the
  // mediator would hear this twice.
  facade.sendNotification('GO')
  expect(log.splice(0)).toEqual(['same'])
})
