import { guard } from '#platform/engine/current'
import type { Listener } from '#platform/util/Emitter'
import { Emitter } from '#platform/util/Emitter'

/** Reports a listener's exception and goes on with the next listener. */
export class GuardedEmitter extends Emitter {
  protected override engCall(fn: Listener, owner: object | undefined, args: unknown[]): void {
    guard(fn, owner, ...args)
  }
}
