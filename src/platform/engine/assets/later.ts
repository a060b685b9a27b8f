import { life } from '#platform/engine/life'
import { timers } from '#platform/engine/time'

let stopped = false
life.on('stop', () => {
  stopped = true
})

/** Runs the callback of a load on a turn of its own: never inside the call that asked, never after the run has ended. */
export function later(fn: () => void): void {
  if (!stopped) timers.once(fn)
}
