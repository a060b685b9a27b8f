import { WebSocket } from 'ws'
import { begin, withClockStopped } from '#platform/headless/activity'
import type { SocketPort } from '#platform/ports'

export class NodeSockets implements SocketPort {
  open(url: string, protocols: string[] | undefined, on: Parameters<SocketPort['open']>[2]): ReturnType<SocketPort['open']> {
    const end = begin(url)
    // As in a browser, what a message sets off has happened before the next one comes. A stepped clock waits for all of them.
    let last = Promise.resolve()
    const inTurn = (handle: () => void) => {
      last = withClockStopped(last.then(() => new Promise<void>((resolve) => setImmediate(resolve))).then(handle))
    }
    let socket: WebSocket
    try {
      socket = new WebSocket(url, protocols)
    } catch (error) {
      end()
      throw error
    }
    socket.binaryType = 'arraybuffer'
    socket.on('open', () => on.open())
    socket.on('message', (data: ArrayBuffer) => inTurn(() => on.message(data)))
    socket.on('error', (error) => on.error(error.message))
    socket.on('close', (code, reason) => {
      end()
      inTurn(() => on.closed(code, reason.toString()))
    })
    return { send: (bytes) => socket.send(bytes), close: () => socket.close() }
  }
}
