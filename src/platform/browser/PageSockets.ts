import type { SocketPort } from '#platform/ports'

type Events = Parameters<SocketPort['open']>[2]
type Connection = ReturnType<SocketPort['open']>

/** Messages from the worker, for the socket with that `id`. */
type FromWorker =
  | { id: number; type: 'open' }
  | { id: number; type: 'message'; data: ArrayBuffer; at: number }
  | { id: number; type: 'error' }
  | { id: number; type: 'close'; code: number; reason: string }
type ToWorker = { id: number; url: string; protocols?: string[] } | { id: number; bytes: Uint8Array } | { id: number }

/**
 * Opens sockets in a worker. Messages of a page's own sockets wait while the page is busy, without telling how long, so
 * a slow device would look like a slow network.
 */
export class PageSockets implements SocketPort {
  private readonly events = new Map<number, Events>()
  private worker: Worker | undefined
  private lastId = 0

  constructor() {
    const script = URL.createObjectURL(new Blob([`(${runWorker})()`], { type: 'text/javascript' }))
    try {
      const worker = new Worker(script)
      // Some pages aren't allowed to run workers. Their sockets are opened in the page.
      worker.onmessage = () => {
        this.worker = worker
        worker.onmessage = ({ data }) => this.tell(data)
        URL.revokeObjectURL(script)
      }
    } catch (error) {
      console.warn('sockets stay in the page', error)
    }
  }

  open(url: string, protocols: string[] | undefined, on: Events): Connection {
    const { worker } = this
    if (!worker) return openInPage(url, protocols, on)
    const id = ++this.lastId
    const ask = (message: ToWorker, transfer: Transferable[] = []) => worker.postMessage(message, transfer)
    this.events.set(id, on)
    ask({ id, url, protocols })
    return {
      send(bytes) {
        // Copies the bytes, because otherwise the view's whole buffer would be sent to the worker.
        const own = bytes.slice()
        ask({ id, bytes: own }, [own.buffer])
      },
      close: () => ask({ id }),
    }
  }

  private tell(told: FromWorker): void {
    const on = this.events.get(told.id)
    if (!on) return
    if (told.type === 'open') on.open()
    else if (told.type === 'message') on.message(told.data, Math.max(0, performance.timeOrigin + performance.now() - told.at))
    else if (told.type === 'error') on.error('connection failed')
    else {
      this.events.delete(told.id)
      on.closed(told.code, told.reason)
    }
  }
}

function openInPage(url: string, protocols: string[] | undefined, on: Events): Connection {
  const socket = new WebSocket(url, protocols)
  socket.binaryType = 'arraybuffer'
  socket.onopen = () => on.open()
  socket.onmessage = (event) => on.message(event.data as ArrayBuffer)
  socket.onerror = () => on.error('connection failed')
  socket.onclose = (event) => on.closed(event.code, event.reason)
  return { send: (bytes) => socket.send(bytes as Uint8Array<ArrayBuffer>), close: () => socket.close() }
}

/** The worker's script. Only its text is sent there, so it can't use anything from outside. */
function runWorker(): void {
  const page = self as unknown as Worker
  const sockets = new Map<number, WebSocket>()
  const tell = (told: FromWorker, transfer: Transferable[] = []) => page.postMessage(told, transfer)
  const open = (id: number, url: string, protocols?: string[]) => {
    const socket = new WebSocket(url, protocols)
    sockets.set(id, socket)
    socket.binaryType = 'arraybuffer'
    socket.onopen = () => tell({ id, type: 'open' })
    socket.onmessage = ({ data }) => tell({ id, type: 'message', data, at: performance.timeOrigin + performance.now() }, [data])
    socket.onerror = () => tell({ id, type: 'error' })
    socket.onclose = ({ code, reason }) => {
      sockets.delete(id)
      tell({ id, type: 'close', code, reason })
    }
  }
  page.onmessage = ({ data }: MessageEvent<ToWorker>) => {
    if ('url' in data) {
      try {
        open(data.id, data.url, data.protocols)
      } catch {
        tell({ id: data.id, type: 'error' })
        tell({ id: data.id, type: 'close', code: 1006, reason: '' })
      }
    } else if ('bytes' in data) sockets.get(data.id)?.send(data.bytes as Uint8Array<ArrayBuffer>)
    else sockets.get(data.id)?.close()
  }
  page.postMessage(null)
}
