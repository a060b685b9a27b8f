/** The ports of the running application. The engine's parts read them here, so that none of them has to import `App`, which imports most of them. */
import type { DrawPort, Ports } from '#platform/ports'

export const current: {
  /** null until `app.boot`. */
  ports: Ports | null
  /** The same as `ports.draw`, for speed: every new node reads it. */
  draw: DrawPort | null
  report: (error: unknown) => void
} = {
  ports: null,
  draw: null,
  report(error) {
    throw error
  },
}

/** Throws before `app.boot`. */
export function ports(): Ports {
  if (!current.ports) throw new Error('the application has not been started: call app.boot first')
  return current.ports
}

export function reportError(error: unknown): void {
  current.report(error)
}

/** Calls a function and reports its exception, so that one broken listener doesn't stop the others. */
export function guard<A extends unknown[]>(fn: (...args: A) => unknown, owner?: object | null, ...args: A): void {
  try {
    fn.apply(owner, args)
  } catch (error) {
    reportError(error)
  }
}
