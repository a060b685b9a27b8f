import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'

const ANSWER_TIMEOUT_MS = 10_000

/** Callbacks that wait for one kind of answer from the phone's app. Its answers don't name their request, so the first callback gets the first answer. */
export class HostAnswers<Answer extends unknown[]> {
  private readonly waiting: { callback: (...answer: Answer) => void; timer: TimerId }[] = []

  /** `timeoutAnswer`: what a callback gets when the app doesn't answer in time. */
  constructor(private readonly timeoutAnswer: Answer) {}

  add(callback: (...answer: Answer) => void): void {
    this.waiting.push({ callback, timer: timers.once(() => this.answerNext(...this.timeoutAnswer), ANSWER_TIMEOUT_MS) })
  }

  answerNext(...answer: Answer): void {
    const first = this.waiting.shift()
    timers.clear(first?.timer)
    first?.callback(...answer)
  }
}
