import { life } from '#platform/engine/life'
import { timers } from '#platform/engine/time'

let stopped = false
life.on('stop', () => {
  stopped = true
})

/** Answers of loads come on a turn of their own: never inside the call that asked, never after the run has ended. */
export function later(fn: () => void): void {
  if (!stopped) timers.once(fn)
}
