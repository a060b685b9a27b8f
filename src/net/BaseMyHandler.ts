import { Log } from '#common/Log'
import { CMD } from '#net/CMD'
import { registerHandler } from '#net/handlers'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply, ReplyFn } from '#net/reply'

/** A request handler whose operations take callbacks, and which registers the listeners of its pushes itself. New ones extend `BaseHandler`. */
export abstract class BaseMyHandler {
  m_pClientPomelo: PomeloScoket | undefined
  /** Put before each operation; empty when the handler writes whole routes. */
  protected prefix = ''

  constructor() {
    registerHandler(this)
  }

  setClientPomelo(socket: PomeloScoket): void {
    this.m_pClientPomelo = socket
    this.initBroadcast()
  }

  /** For subclasses: `this.m_pClientPomelo.Broadcast(push name, listener)`. */
  protected initBroadcast(): void {}

  get area(): string {
    return CMD.instance.area
  }

  get battle(): string {
    return CMD.instance.battle
  }

  get match(): string {
    return CMD.instance.match
  }

  protected sendClientRequest<R extends Reply = Reply>(operation: string, body?: object | null, callback?: ReplyFn<R>, isDone?: () => boolean): void {
    const route = this.prefix + operation
    if (!this.m_pClientPomelo) Log.e('ClientPomelo未连接', `${route}请求失败`)
    CMD.instance.sendClientRequest(route, body, callback, isDone)
  }

  protected request<R extends Reply = Reply>(operation: string, body?: object | null): Promise<R> {
    return new Promise((resolve) => {
      this.sendClientRequest<R>(operation, body, resolve)
    })
  }
}
