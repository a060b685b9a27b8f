import { wallNow } from '#platform/engine/time'

const UTC8_MINUTES = -480

/**
 * What time it is for the servers: the last time they told, run on with the local clock.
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

  /** ms since 1970; 0 until a server has told its time. */
  private m_pServerTime = 0
  /** When that was, by the local clock. */
  private m_pServerTimeRecTime = 0
  private readonly m_pLocalOffsetToServer = (new Date(wallNow()).getTimezoneOffset() - UTC8_MINUTES) * 60_000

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

  getServerDateValue(): number {
    return this.getTimeStamp() + this.m_pLocalOffsetToServer
  }

  getServerDate(): Date {
    return new Date(this.getServerDateValue())
  }
}
