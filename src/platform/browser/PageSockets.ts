import type { SocketPort } from '#platform/ports'

export class PageSockets implements SocketPort {
  open(url: string, protocols: string[] | undefined, on: Parameters<SocketPort['open']>[2]): ReturnType<SocketPort['open']> {
    const socket = new WebSocket(url, protocols)
    socket.binaryType = 'arraybuffer'
    socket.onopen = () => on.open()
    socket.onmessage = (event) => on.message(event.data as ArrayBuffer)
    socket.onerror = () => on.error('connection failed')
    socket.onclose = (event) => on.closed(event.code, event.reason)
    return { send: (bytes) => socket.send(bytes as Uint8Array<ArrayBuffer>), close: () => socket.close() }
  }
}
