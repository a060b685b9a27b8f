import type { LoadDone } from '#platform/engine/assets/batch'
import { life } from '#platform/engine/life'
import { timers } from '#platform/engine/time'

let stopped = false
life.on('stop', () => {
  stopped = true
})

/** Runs a load's callback in a later task, so never inside the call that started the load. After the run has ended it isn't called. */
export function later(fn: () => void): void {
  if (!stopped) timers.once(fn)
}

/** Calls `done` later with the load's result or error. */
export function answerLater<T>(load: Promise<T>, done: LoadDone<T> | undefined): void {
  load.then(
    (result) => later(() => done?.(null, result)),
    (error) => later(() => done?.(error, null)),
  )
}
