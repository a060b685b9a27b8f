import { guard, ports } from '#platform/engine/current'
import { life } from '#platform/engine/life'
import { now, timers } from '#platform/engine/time'

/** Plain records, so that they can be logged as JSON. */
export interface SocketEvent {
  type: 'open' | 'error' | 'close'
  code?: number
  reason?: string
}
export type SocketHandler = (event: SocketEvent) => void

const open = new Set<Socket>()

/** A binary websocket. A handler that is set to null isn't called any more, not even for events that are already waiting. */
export class Socket {
  static readonly CONNECTING = 0
  static readonly OPEN = 1
  static readonly CLOSING = 2
  static readonly CLOSED = 3

  binaryType = 'arraybuffer' as const
  onopen: SocketHandler | null = null
  /** `receivedAt`: when the bytes arrived. On a slow device that may be well before this call. */
  onmessage: ((e: { data: ArrayBuffer; receivedAt: number }) => void) | null = null
  onerror: SocketHandler | null = null
  onclose: SocketHandler | null = null

  private state = Socket.CONNECTING
  private connection: { send(bytes: Uint8Array): void; close(): void } | null = null

  constructor(
    readonly url: string,
    protocols?: string[],
  ) {
    open.add(this)
    try {
      this.connection = ports().sockets.open(url, protocols, {
        open: () => this.opened(),
        message: (data, late = 0) => {
          if (this.state === Socket.OPEN && this.onmessage) guard(this.onmessage, this, { data, receivedAt: now() - late })
        },
        error: (reason) => this.failed(reason),
        closed: (code, reason) => this.closed(code, reason),
      })
    } catch (error) {
      // An invalid address fails in the same way as one without a server.
      timers.once(() => {
        this.failed(error instanceof Error ? error.message : String(error))
        this.closed(1006, '')
      })
    }
  }

  get readyState(): number {
    return this.state
  }

  /** Sends the bytes of the view only. Ignored unless the socket is open. */
  send(bytes: ArrayBuffer | Uint8Array): void {
    if (this.state !== Socket.OPEN) return
    this.connection?.send(bytes instanceof Uint8Array ? bytes : new Uint8Array(bytes))
  }

  /** `onclose` is called in a later task. */
  close(): void {
    if (this.state >= Socket.CLOSING) return
    this.state = Socket.CLOSING
    this.connection?.close()
  }

  private opened(): void {
    if (this.state !== Socket.CONNECTING) return
    this.state = Socket.OPEN
    if (this.onopen) guard(this.onopen, this, { type: 'open' })
  }

  private failed(reason: string): void {
    if (this.state < Socket.CLOSED && this.onerror) guard(this.onerror, this, { type: 'error', reason })
  }

  private closed(code: number, reason: string): void {
    if (this.state === Socket.CLOSED) return
    this.state = Socket.CLOSED
    open.delete(this)
    if (this.onclose) guard(this.onclose, this, { type: 'close', code, reason })
  }
}

/** For finding leaks. */
export function countSockets(): number {
  return open.size
}

life.on('stop', () => {
  for (const socket of open) {
    socket.onopen = socket.onmessage = socket.onerror = socket.onclose = null
    socket.close()
  }
})
