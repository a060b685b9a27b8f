import { guard } from '#platform/engine/current'
import type { Listener } from '#platform/util/Emitter'
import { Emitter } from '#platform/util/Emitter'

/** A bus on which one broken listener stops nobody: its exception is reported and the next one runs. */
export class GuardedEmitter extends Emitter {
  protected override engCall(fn: Listener, owner: object | undefined, args: unknown[]): void {
    guard(fn, owner, ...args)
  }
}
