import { ScoketType } from '#common/define/Enums'
import type { ConnectionListener } from '#net/PomeloScoketEx'
import { EVENT_CLOSE, PomeloScoketEx } from '#net/PomeloScoketEx'
import { app } from '#platform/engine/App'
import { life } from '#platform/engine/life'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { KcpEndpoint } from '#platform/ports'

/** A host that has sent nothing by then doesn't answer. */
const ANSWER_TIMEOUT_MS = 2000
/** Counted over the transport's whole life. */
const MAX_RETRIES = 2

/** The same protocol over a phone's KCP endpoint. Datagrams have no connection, so a missing server is only noticed when no reply comes. */
export class PomeloUdpSocketEx extends PomeloScoketEx {
  override readonly scoketType: ScoketType = ScoketType.udp
  udpTimeOutNum = 0
  /** Local port; kept for later connects, 0 before the first. */
  private myPort = 0
  private kcp: KcpEndpoint | null = null
  private m_pTimeOutCookie: TimerId = 0

  constructor(
    listener: ConnectionListener,
    private readonly newEndpoint: () => KcpEndpoint,
  ) {
    super(listener)
  }

  override connect(host: string, port: string | number): void {
    this.disconnect()
    const kcp = this.newEndpoint()
    this.kcp = kcp
    life.on('stop', this.release, this)
    // Also needed for an endpoint that can't be bound, which is treated like a host that doesn't answer.
    this.m_pTimeOutCookie = timers.once(() => this.timedOut(), ANSWER_TIMEOUT_MS)
    try {
      this.myPort = kcp.setContext(host, Number(port), this.myPort)
    } catch (error) {
      console.error('kcp.setContext', error)
      this.release()
      return
    }
    kcp.nodelay(2, 10, 2, 1)
    kcp.onmessage = ({ data }) => {
      timers.clear(this.m_pTimeOutCookie)
      this.received(new Uint8Array(data))
    }
    this.opened()
    app.onFrame(this.poll, this)
  }

  override send(bytes: Uint8Array): void {
    this.kcp?.send(bytes)
  }

  /** An open transport reports "close" at once. */
  override disconnect(): void {
    const wasOpen = this.m_bOpen
    this.m_bOpen = false
    timers.clear(this.m_pTimeOutCookie)
    this.stopHeartbeat()
    this.release()
    if (wasOpen) this.listener.emit(EVENT_CLOSE, {})
  }

  private poll(): void {
    this.kcp?.recv()
  }

  private release(): void {
    if (!this.kcp) return
    app.offFrame(this.poll, this)
    life.off('stop', this.release, this)
    this.kcp.onmessage = null
    this.kcp.dispose()
    this.kcp = null
  }

  private timedOut(): void {
    this.m_bOpen = false
    if (++this.udpTimeOutNum <= MAX_RETRIES) {
      this.connect(this.m_pHost, this.m_pPort)
      return
    }
    console.log('超时了 POMEL_TIME_OUT')
    this.listener.timedOut?.()
  }
}
