import { ServerTime } from '#common/ServerTime'
import { now } from '#platform/engine/time'

/** The time of the battle's server, whose clock need not agree with the lobby's. */
export class BattleServerTime extends ServerTime {
  /** `time` is the answer to a request that was sent at the local time `askedAt`, so it is half a round trip old. */
  synchronise(time: number, askedAt: number): void {
    this.init(time + Math.trunc((now() - askedAt) / 2))
  }
}
