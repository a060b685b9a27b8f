import { Config } from '#common/Config'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply, ReplyFn } from '#net/reply'
import { LOST, readable } from '#net/reply'

type Body = object | null | undefined

/** Holds the sockets of the lobby and of the battle, and sends requests on them. */
export class RequestSender {
  private m_pClientPomelo: PomeloScoket | undefined
  private m_pBattlePomelo: BattlePomeloScoket | undefined

  // --- beginnings of routes

  get area(): string {
    return `${Config.gameID}Area.`
  }

  get battle(): string {
    return `${Config.gameID}Battle.`
  }

  get match(): string {
    return `${Config.gameID}Matching.`
  }

  // --- sockets

  get clientPomelo(): PomeloScoket | undefined {
    return this.m_pClientPomelo
  }

  setClientPomelo(socket: PomeloScoket): void {
    this.m_pClientPomelo = socket
  }

  /** The latest battle socket, connected or not. */
  getBattlePomelo(): BattlePomeloScoket | undefined {
    return this.m_pBattlePomelo
  }

  setBattlePomelo(socket: BattlePomeloScoket): void {
    this.m_pBattlePomelo = socket
  }

  // --- requests

  /** Without a lobby socket the callback gets the reply of a lost connection. */
  sendClientRequest<R extends Reply = Reply>(route: string, body?: Body, callback?: ReplyFn<R>): void {
    if (this.m_pClientPomelo) this.m_pClientPomelo.Request(route, body, callback && readable(callback))
    else {
      console.error('CMD -> m_pClientPomelo未连接')
      callback?.({ code: LOST } as R)
    }
  }

  /** Without a battle socket the callback is never called. */
  sendBattleRequest<R extends Reply = Reply>(route: string, body?: Body, callback?: ReplyFn<R>): void {
    if (this.m_pBattlePomelo) this.m_pBattlePomelo.Request(route, body, callback && readable(callback))
    else console.error('CMD -> m_pBattlePomelo未连接')
  }
}
