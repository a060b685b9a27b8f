import { NodeSockets } from '#platform/headless/NodeSockets'
import type { KcpEndpoint } from '#platform/ports'

const SOME_PORT = 40_000

/** How datagrams fare on the network of a phone. */
export type DatagramWay = 'open' | 'blocked' | 'unbindable'

/** An endpoint whose datagrams travel over a websocket to the same address, so that the local server can answer them. */
export class FakeKcp implements KcpEndpoint {
  onmessage: KcpEndpoint['onmessage'] = null
  /** All calls except sending and receiving. */
  readonly calls: unknown[][] = []
  private _connection: ReturnType<NodeSockets['open']> | undefined
  /** null once the websocket is open. */
  private _unsent: Uint8Array[] | null = []
  private readonly _arrived: ArrayBuffer[] = []

  constructor(private readonly _way: DatagramWay = 'open') {}

  setContext(host: string, port: number, localPort: number): number {
    this.calls.push(['setContext', host, port, localPort])
    if (this._way === 'unbindable') throw new Error('no port is free')
    if (this._way === 'open') {
      const message = (data: ArrayBuffer) => this._arrived.push(data)
      this._connection = new NodeSockets().open(`ws://${host}:${port}`, undefined, { open: () => this._opened(), message, error() {}, closed() {} })
    }
    return localPort || SOME_PORT
  }

  nodelay(...settings: number[]): void {
    this.calls.push(['nodelay', ...settings])
  }

  recv(): void {
    for (const data of this._arrived.splice(0)) this.onmessage?.({ data })
  }

  send(bytes: Uint8Array): void {
    if (this._unsent) this._unsent.push(bytes)
    else this._connection?.send(bytes)
  }

  dispose(): void {
    this.calls.push(['dispose'])
    this._connection?.close()
  }

  private _opened(): void {
    for (const bytes of this._unsent ?? []) this._connection?.send(bytes)
    this._unsent = null
  }
}
