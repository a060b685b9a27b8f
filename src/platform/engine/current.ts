/**
 * What the running application stands on. The parts of the engine read it here, so that none of them
 * has to import `App`, which imports most of them.
 */
import type { DrawPort, Ports } from '#platform/ports'

export const current: {
  /** null until `app.boot`. */
  ports: Ports | null
  /** Shortcut for the hot path: every node that is made asks for it. */
  draw: DrawPort | null
  report: (error: unknown) => void
} = {
  ports: null,
  draw: null,
  report(error) {
    throw error
  },
}

/** The ports of the running application; asking before `app.boot` is a mistake of the caller. */
export function ports(): Ports {
  if (!current.ports) throw new Error('the application has not been started: call app.boot first')
  return current.ports
}

/** Takes the errors of all guards. */
export function reportError(error: unknown): void {
  current.report(error)
}

/** Calls out to a listener whose exception must not stop the next one. */
export function guard<A extends unknown[]>(fn: (...args: A) => unknown, owner?: object | null, ...args: A): void {
  try {
    fn.apply(owner, args)
  } catch (error) {
    reportError(error)
  }
}
