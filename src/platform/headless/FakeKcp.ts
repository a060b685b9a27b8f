import { NodeSockets } from '#platform/headless/NodeSockets'
import type { KcpEndpoint } from '#platform/ports'

const SOME_PORT = 40_000

/** How a phone's network treats datagrams. */
export type DatagramWay = 'open' | 'blocked' | 'unbindable'

/** Sends its datagrams over a websocket to the same address, so that the local server can answer them. */
export class FakeKcp implements KcpEndpoint {
  onmessage: KcpEndpoint['onmessage'] = null
  /** All calls except sending and receiving. */
  readonly calls: unknown[][] = []
  private connection: ReturnType<NodeSockets['open']> | undefined
  /** Datagrams that wait for the websocket; null once it is open. */
  private unsent: Uint8Array[] | null = []
  private readonly arrived: ArrayBuffer[] = []

  constructor(private readonly way: DatagramWay = 'open') {}

  setContext(host: string, port: number, localPort: number): number {
    this.calls.push(['setContext', host, port, localPort])
    if (this.way === 'unbindable') throw new Error('no port is free')
    if (this.way === 'open') {
      const message = (data: ArrayBuffer) => this.arrived.push(data)
      this.connection = new NodeSockets().open(`ws://${host}:${port}`, undefined, { open: () => this.opened(), message, error() {}, closed() {} })
    }
    return localPort || SOME_PORT
  }

  nodelay(...settings: number[]): void {
    this.calls.push(['nodelay', ...settings])
  }

  recv(): void {
    for (const data of this.arrived.splice(0)) this.onmessage?.({ data })
  }

  send(bytes: Uint8Array): void {
    if (this.unsent) this.unsent.push(bytes)
    else this.connection?.send(bytes)
  }

  dispose(): void {
    this.calls.push(['dispose'])
    this.connection?.close()
  }

  private opened(): void {
    for (const bytes of this.unsent ?? []) this.connection?.send(bytes)
    this.unsent = null
  }
}
