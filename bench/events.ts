/*
 * Times the delivery of one small body to a set of counters, through the facade's notifications
 * and through a node's events, each beside Node's own emitter. Within a pair both sides feed the
 * same counters and end in the same method, so the difference lies in the delivery. Receivers are
 * registered while the pair is built, outside the timed functions.
 */
import { EventEmitter } from 'node:events'
import { SceneNode } from '#platform/engine/SceneNode'
import { Facade } from '#platform/notify/Facade'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import type { Pair } from './measure'

const body = { amount: 1 }

class Counter extends Mediator {
  sum = 0

  override listNotificationInterests(): string[] {
    return ['paid']
  }

  override handleNotification(note: Notification): void {
    this.add(note.body)
  }

  add({ amount }: typeof body): void {
    this.sum += amount
  }
}

const counters = (count: number) => Array.from({ length: count }, (_, i) => new Counter(`counter${i}`))

function emitterFor(receivers: Counter[]): EventEmitter {
  // Node warns of a leak beyond 10 listeners for one event, and the notifications add 20; 0 lifts
  // that limit.
  const emitter = new EventEmitter().setMaxListeners(0)
  // The emitter calls a listener with itself as `this`, so a bare counter.add would miss its
  // counter.
  for (const counter of receivers) emitter.on('paid', (sent) => counter.add(sent))
  return emitter
}

function notifications(): Pair {
  const receivers = counters(20)
  const facade = Facade.of('bench')
  for (const counter of receivers) facade.registerMediator(counter)
  const emitter = emitterFor(receivers)
  return {
    name: "notifications: 1,000 to 20 receivers, beside Node's emitter",
    goal: 1,
    ours() {
      for (let i = 0; i < 1000; i++) facade.sendNotification('paid', body)
    },
    theirs() {
      for (let i = 0; i < 1000; i++) emitter.emit('paid', body)
    },
  }
}

function nodeEvents(listeners: number): Pair {
  const receivers = counters(listeners)
  const node = new SceneNode()
  for (const counter of receivers) node.on('paid', counter.add, counter)
  const emitter = emitterFor(receivers)
  return {
    name: `events: 20,000 on a node with ${listeners} listeners, beside Node's emitter`,
    // Ours does more: a broken listener doesn't stop the others, and listeners may be removed during an emission.
    goal: 1.5,
    ours() {
      for (let i = 0; i < 20_000; i++) node.emit('paid', body)
    },
    theirs() {
      for (let i = 0; i < 20_000; i++) emitter.emit('paid', body)
    },
  }
}

/**
 * With 0 listeners the pair times emissions that reach nobody. map also passes an index, which
 * nodeEvents ignores.
 */
export default [notifications(), ...[0, 1, 10].map(nodeEvents)]
