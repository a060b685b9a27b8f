import { UTC8_MS } from '#common/durations'
import { wallNow } from '#platform/engine/time'

/**
 * Shifts a true time so that the device's calendar fields read UTC+8. The device's offset is looked up each time,
 * because it changes with the summer time, also while the game is open.
 */
export function toServerZone(time: number): number {
  const utc8 = new Date(time + UTC8_MS)
  const [year, month, day] = [utc8.getUTCFullYear(), utc8.getUTCMonth(), utc8.getUTCDate()]
  return new Date(year, month, day, utc8.getUTCHours(), utc8.getUTCMinutes(), utc8.getUTCSeconds(), utc8.getUTCMilliseconds()).getTime()
}

/**
 * The servers' time: what they sent last, plus the time that has passed on the local clock since.
 *
 * Two values come from it. `getServerDateValue` is shifted so that a local date made of it reads UTC+8, the
 * servers' wall clock: for dates of tables, days, weeks and clock faces. `getTimeStamp` is the true time: for
 * everything that is compared with a time stamp of a server record. They agree only on devices in UTC+8.
 */
export class ServerTime {
  private static _instance: ServerTime | undefined

  static get instance(): ServerTime {
    ServerTime._instance ??= new ServerTime()
    return ServerTime._instance
  }

  /** ms since 1970; 0 until a server has sent its time. */
  private m_pServerTime = 0
  /** When it arrived, by the local clock. */
  private m_pServerTimeRecTime = 0

  /** `serverTime` in ms since 1970. */
  init(serverTime: number): void {
    this.m_pServerTime = serverTime
    this.m_pServerTimeRecTime = wallNow()
  }

  /** ms since 1970. */
  getTimeStamp(): number {
    if (this.m_pServerTime === 0) this.init(wallNow())
    return this.m_pServerTime + wallNow() - this.m_pServerTimeRecTime
  }

  /** The same in whole seconds, as server records have it. */
  getTimeStampSeconds(): number {
    return Math.floor(this.getTimeStamp() / 1000)
  }

  getServerDateValue(): number {
    return toServerZone(this.getTimeStamp())
  }

  getServerDate(): Date {
    return new Date(this.getServerDateValue())
  }
}
