import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { ScoketType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { CMD } from '#net/CMD'
import { FrameBudget } from '#net/FrameBudget'
import type { HandshakeReply, Received } from '#net/PomeloBase'
import { PomeloBase } from '#net/PomeloBase'
import { PomeloScoket } from '#net/PomeloScoket'
import type { ConnectionListener } from '#net/PomeloScoketEx'
import { EVENT_CLOSE, EVENT_KICK, PomeloScoketEx } from '#net/PomeloScoketEx'
import { PomeloUdpSocketEx } from '#net/PomeloUdpSocketEx'
import { app } from '#platform/engine/App'
import { now, wallNow } from '#platform/engine/time'

type Transport = PomeloScoketEx
interface ReceivedPackage {
  bytes: Uint8Array
  transport?: Transport
  /** Engine time. */
  receivedAt: number
}

/** How long received packages may be handled in each rendered frame. */
const FRAME_BUDGET_MS = 50

/**
 * The connection to a battle server, over a websocket or over KCP. While a phone changes its network there is a second
 * transport, which takes over when the server says so. A replay gives its recorded packages to `onData` of a socket that
 * is never connected.
 */
export class BattlePomeloScoket extends PomeloBase {
  /** Spreads the work for a burst of packages over several frames. */
  divFrameProcess = false
  host = ''
  port: string | number = ''
  private initCallback: ((reply: HandshakeReply) => void) | undefined
  /** Replaces "WispwoldBattle" in routes, unless it is empty. */
  private m_pServerTypeName = ''
  private m_pPomeloScoket: Transport
  /** The second transport, until the switch to it. */
  private m_pMustPomeloScoket: Transport | null = null
  /** Messages that the second transport has received before the switch. */
  private readonly m_pMustDataList: Received[] = []
  /** A second transport was opened. This happens at most once. */
  private m_pIsMustFlag = false
  private readonly packages = new FrameBudget<ReceivedPackage>(FRAME_BUDGET_MS, (received) => this.read(received))

  constructor(private readonly m_pServerScoketType = ScoketType.tcp) {
    super()
    this.m_pPomeloScoket = this.createPomelScoket(m_pServerScoketType)
  }

  get curSoket(): Transport {
    return this.m_pPomeloScoket
  }

  get scoketType(): ScoketType {
    return this.m_pPomeloScoket.scoketType
  }

  /** Connects, also again after a loss. A switch between transports that is under way is cancelled. */
  init(host: string, port: string | number, onReady?: (reply: HandshakeReply) => void): void {
    this.host = host
    this.port = port
    this.initCallback = onReady
    this.cancelSwitch()
    this.m_pPomeloScoket.init(host, port, onReady)
  }

  /** For replays, in place of `init`: recorded messages use the lobby server's codes for routes. */
  useLocalProtosConfig(): void {
    this.abbrs = PomeloScoket.abbrsCache ?? {}
    this.useLocalProtos()
  }

  setServerName(name: string): void {
    this.m_pServerTypeName = name
  }

  isConnected(): boolean {
    return this.m_pPomeloScoket.isConnected()
  }

  disconnect(): void {
    this.cancelSwitch()
    this.m_pPomeloScoket.disconnect()
  }

  // --- sending

  doNotify(route: string, msg?: object | null, transport = this.m_pPomeloScoket): void {
    transport.send(this.packNotify(route, msg))
  }

  protected send(bytes: Uint8Array): void {
    this.m_pPomeloScoket.send(bytes)
  }

  protected override routeToSend(route: string): string {
    return this.m_pServerTypeName ? route.replace('WispwoldBattle', this.m_pServerTypeName) : route
  }

  // --- receiving

  /** Takes the body of a data package. Without `divFrameProcess` it returns the message, unless it is a reply that nobody waits for. */
  onData(bytes: Uint8Array, transport?: Transport): Received | undefined {
    const received = { bytes, transport, receivedAt: transport?.receivedAt ?? now() }
    if (!this.divFrameProcess) return this.read(received)
    this.packages.add(received)
  }

  private read({ bytes, transport, receivedAt }: ReceivedPackage): Received | undefined {
    const message = this.decode(bytes)
    if (!message) return
    if (message.body) message.body.revTime = wallNow() - Math.floor(now() - receivedAt)
    return this.processMessage(message, transport)
  }

  private processMessage(message: Received, transport?: Transport): Received | undefined {
    if (transport === this.m_pMustPomeloScoket) {
      this.m_pMustDataList.push(message)
      return
    }
    if (message.route === 'MSG_NOTIFY_NETWORK_SWITCH') {
      this.switchOver()
      return
    }
    const isExpected = message.id === 0 || this.callbacks.has(message.id)
    this.deliver(message)
    return isExpected ? message : undefined
  }

  // --- transports

  createPomelScoket(kind = ScoketType.tcp): Transport {
    const listener: ConnectionListener = {
      emit: (name, body) => {
        // A kick or a close must not overtake earlier messages: the settlement, for instance, is followed by a kick.
        if (name === EVENT_KICK || name === EVENT_CLOSE) this.packages.finish()
        this.emit(name, body)
      },
      initData: (reply) => this.initData(reply),
      onData: (bytes) => this.onData(bytes, transport),
      timedOut: () => this.udpPomelTimeOut(transport),
    }
    const kcp = kind === ScoketType.udp && app.isNative ? app.ports.kcp : null
    const transport: Transport = kcp ? new PomeloUdpSocketEx(listener, kcp) : new PomeloScoketEx(listener)
    return transport
  }

  /** Some networks block datagrams: a websocket replaces the transport. */
  private udpPomelTimeOut(failed: Transport): void {
    console.log('UDP不可用修改为TCP')
    const { host, port } = this
    CMD.instance.clientErrorLog(ClientLogEnum.BATTLE_UDP_FAIL, { userId: GlobalValue.userInfo?.userID, ip: host, port })
    if (failed === this.m_pPomeloScoket) {
      this.m_pPomeloScoket = this.createPomelScoket()
      this.m_pPomeloScoket.init(host, port, this.initCallback)
    } else if (failed === this.m_pMustPomeloScoket) this.openSecond(ScoketType.tcp)
    failed.dispose()
  }

  /** The phone now forces its traffic onto another network, so a second connection is opened there. */
  createMustScoket(): void {
    if (this.m_pIsMustFlag) return
    this.m_pIsMustFlag = true
    this.openSecond(this.m_pServerScoketType)
  }

  private openSecond(kind: ScoketType): void {
    const second = this.createPomelScoket(kind)
    this.m_pMustPomeloScoket = second
    second.init(this.host, this.port, () => this.doNotify('WispwoldBattle.battleHandler.addNetworkTerminal', { userID: GlobalValue.userInfo.userID }, second))
  }

  private switchOver(): void {
    const second = this.m_pMustPomeloScoket
    if (!second) return
    this.m_pPomeloScoket.dispose()
    this.m_pPomeloScoket = second
    this.m_pMustPomeloScoket = null
    for (const message of this.m_pMustDataList.splice(0)) this.processMessage(message, second)
  }

  private cancelSwitch(): void {
    const second = this.m_pMustPomeloScoket
    if (!second) return
    this.m_pMustPomeloScoket = null
    this.m_pMustDataList.length = 0
    this.packages.remove(({ transport }) => transport === second)
    second.dispose()
  }
}
