import { CMD } from '#net/CMD'
import { registerHandler } from '#net/handlers'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply } from '#net/reply'

/**
 * A request handler whose operations return promises. A method whose name is "$" and the name of a push is called for
 * that push. `docs/requests.md` shows an example.
 */
export abstract class BaseHandler {
  m_pClientPomelo: PomeloScoket | undefined
  /** Server type and server-side handler, with the dot at the end: "friend.friendHandler." */
  protected prefix = ''

  constructor() {
    registerHandler(this)
  }

  setClientPomelo(socket: PomeloScoket): void {
    this.m_pClientPomelo = socket
    this.bindBroadcast()
  }

  protected bindBroadcast(): void {
    for (const name of pushMethods(this)) {
      this.m_pClientPomelo?.Broadcast(name.slice(1), (body) => {
        try {
          ;(this as unknown as Record<string, (body: unknown) => void>)[name](body)
        } catch (error) {
          console.error('err:', error)
        }
      })
    }
  }

  protected sendClientRequest<R extends Reply = Reply>(operation: string, body?: object, isDone?: () => boolean): Promise<R> {
    return new Promise((resolve) => {
      CMD.instance.sendClientRequest<R>(this.prefix + operation, body, resolve, isDone)
    })
  }
}

/** Names of the methods that take pushes, inherited ones included. */
function pushMethods(handler: object): Set<string> {
  const names = new Set<string>()
  for (let from = handler; from !== Object.prototype; from = Object.getPrototypeOf(from)) {
    for (const name of Object.getOwnPropertyNames(from)) {
      if (name.startsWith('$') && typeof (handler as Record<string, unknown>)[name] === 'function') names.add(name)
    }
  }
  return names
}
