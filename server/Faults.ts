import type { KICK_TYPE } from '#common/define/Enums'
import type { Reply } from '#net/reply'

/** Something that goes wrong at one step. Without `reply` the request is carried out; what fails is its answer. */
export interface Fault {
  /** "gate:handshake", "connector:handshake", "battle:handshake", the same with ":open", or a route. */
  at: string
  /** How often; once when not given. */
  times?: number
  /** ms before the answer. */
  delay?: number
  /** Instead of the server's own, for example { code: 1, errMsg: '…' }, or { code: 501 } for a handshake. */
  reply?: Reply
  /** Kicks instead of answering. */
  kick?: KICK_TYPE
  /** Cuts the connection instead of answering. */
  drop?: boolean
  /** Never answers. */
  silent?: boolean
  /** Pushes that the request causes arrive before the reply. */
  pushesFirst?: boolean
}

/** The faults that a test has asked for, in that order. */
export class Faults {
  private waiting: Fault[] = []

  add(fault: Fault): void {
    this.waiting.push({ times: 1, ...fault })
  }

  clear(): void {
    this.waiting = []
  }

  take(at: string): Fault | undefined {
    const fault = this.waiting.find((one) => one.at === at)
    if (fault && --fault.times! <= 0) this.waiting.splice(this.waiting.indexOf(fault), 1)
    return fault
  }
}
