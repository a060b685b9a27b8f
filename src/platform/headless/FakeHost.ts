import { reportError } from '#platform/engine/current'
import { timers } from '#platform/engine/time'
import type { HostPort, HostValue } from '#platform/ports'
import { globals } from '#platform/util/globals'

type Answer = HostValue | ((...args: HostValue[]) => HostValue)

/** The app around a phone build, with answers that a test sets. */
export class FakeHost implements HostPort {
  private readonly answers = new Map<string, Answer>()
  private calls: { target: string; text: string }[] = []

  /** The method "*" answers for all methods without an answer of their own. */
  answer(target: string, method: string, reply: Answer): this {
    this.answers.set(`${target}.${method}`, reply)
    return this
  }

  /** Adds a voice service in which nobody speaks. */
  withVoice(): this {
    const later = (callback: string, ...args: unknown[]) => {
      return () => timers.once(() => globals.lookup<Record<string, (...args: unknown[]) => void>>('TXAudioHelper')?.[callback](...args))
    }
    for (const target of ['service/ServiceGme', 'ZKGMEAudioManage']) this.answer(target, '*', 0).answer(target, 'ExitRoom', later('onEvent', 2, 0))
    return this.answer('service/ServiceGme', 'EnterRoom', later('onEvent', 1, 0))
      .answer('ZKGMEAudioManage', 'EnterRoomWithRoomId:andAuthBuffer:andRoomType:', later('onEvent', 1, 0))
      .answer('service/ServiceGme', 'GetRecvStreamLevel', later('_GetRecvStreamLevelCb', 0))
  }

  call(target: string, method: string, _result: string, ...args: HostValue[]): HostValue {
    this.calls.push({ target, text: `${method}(${args.join(', ')})` })
    const answer = this.answers.get(this.answers.has(`${target}.${method}`) ? `${target}.${method}` : `${target}.*`)
    if (answer === undefined) reportError(new Error(`the host has no ${target}.${method}`))
    return typeof answer === 'function' ? answer(...args) : (answer ?? null)
  }

  /** The calls of that class since the last `take`: "pay(6, 55)". */
  take(target: string): string[] {
    const taken = this.calls.filter((call) => call.target === target)
    this.calls = this.calls.filter((call) => call.target !== target)
    return taken.map((call) => call.text)
  }
}
