import { reportError } from '#platform/engine/current'
import type { HostPort, HostValue } from '#platform/ports'

type Answer = HostValue | ((...args: HostValue[]) => HostValue)

/** A phone's host that answers what a test has told it. */
export class FakeHost implements HostPort {
  private readonly _answers = new Map<string, Answer>()

  answer(target: string, method: string, reply: Answer): this {
    this._answers.set(`${target}.${method}`, reply)
    return this
  }

  call(target: string, method: string, _result: string, ...args: HostValue[]): HostValue {
    const answer = this._answers.get(`${target}.${method}`)
    if (answer === undefined) reportError(new Error(`the host has no ${target}.${method}`))
    return typeof answer === 'function' ? answer(...args) : (answer ?? null)
  }
}
