import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'

/** ms */
const PATIENCE = 10_000

/** Callbacks that wait for answers of one kind. The host's answers don't name their request, so they are matched in the order of asking. */
export class HostAnswers<Answer extends unknown[]> {
  private readonly waiting: { callback: (...answer: Answer) => void; timer: TimerId }[] = []

  /** `silence`: the answer that a callback gets when the host sends none in time. */
  constructor(private readonly silence: Answer) {}

  await(callback: (...answer: Answer) => void): void {
    this.waiting.push({ callback, timer: timers.once(() => this.give(...this.silence), PATIENCE) })
  }

  give(...answer: Answer): void {
    const first = this.waiting.shift()
    timers.clear(first?.timer)
    first?.callback(...answer)
  }
}
