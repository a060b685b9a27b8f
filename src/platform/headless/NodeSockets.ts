import { WebSocket } from 'ws'
import { begin } from '#platform/headless/activity'
import type { SocketPort } from '#platform/ports'

export class NodeSockets implements SocketPort {
  open(url: string, protocols: string[] | undefined, on: Parameters<SocketPort['open']>[2]): ReturnType<SocketPort['open']> {
    const end = begin(url)
    let socket: WebSocket
    try {
      socket = new WebSocket(url, protocols)
    } catch (error) {
      end()
      throw error
    }
    socket.binaryType = 'arraybuffer'
    socket.on('open', () => on.open())
    socket.on('message', (data: ArrayBuffer) => on.message(data))
    socket.on('error', (error) => on.error(error.message))
    socket.on('close', (code, reason) => {
      end()
      on.closed(code, reason.toString())
    })
    return { send: (bytes) => socket.send(bytes), close: () => socket.close() }
  }
}
