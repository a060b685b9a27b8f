import { Config } from '#common/Config'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { traitsOf } from '#net/operations'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply, ReplyFn } from '#net/reply'
import { LOST, readable } from '#net/reply'
import { timers } from '#platform/engine/time'

type Body = object | null | undefined

/** The new amounts come as pushes soon after the answer. */
const PUSHES_FOLLOW_MS = 500

/** Holds the sockets of the lobby and of the battle, and sends requests on them. */
export class RequestSender {
  private m_pClientPomelo: PomeloScoket | undefined
  private m_pBattlePomelo: BattlePomeloScoket | undefined
  /** The callbacks of spending requests whose results aren't known yet. */
  private readonly spending = new Set<ReplyFn>()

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
    this.spending.clear()
  }

  /** The latest battle socket, connected or not. */
  getBattlePomelo(): BattlePomeloScoket | undefined {
    return this.m_pBattlePomelo
  }

  setBattlePomelo(socket: BattlePomeloScoket): void {
    this.m_pBattlePomelo = socket
  }

  // --- requests

  /**
   * Without a lobby socket the callback gets the reply of a lost connection. `isDone` looks at what is known of the player, which is up to date
   * again when a lost answer is given up: if it shows that the server has carried out the request, this counts as accepted.
   */
  sendClientRequest<R extends Reply = Reply>(route: string, body?: Body, callback?: ReplyFn<R>, isDone = () => false): void {
    if (this.m_pClientPomelo) {
      const answered = callback && ((reply: R) => callback(reply.code === LOST && isDone() ? ({ code: 0 } as R) : reply))
      this.m_pClientPomelo.Request(route, body, answered && readable(traitsOf(route, body).pays ? this.watchSpending(answered) : answered))
    } else {
      console.error('CMD -> m_pClientPomelo未连接')
      callback?.({ code: LOST } as R)
    }
  }

  /** Whether the player's amounts still contain what he is spending. Until they don't, no price may be worked out from them. */
  isSpending(): boolean {
    return this.spending.size > 0
  }

  private watchSpending<R extends Reply>(callback: ReplyFn<R>): ReplyFn<R> {
    const answered: ReplyFn<R> = (reply) => {
      const forget = () => this.spending.delete(answered as ReplyFn)
      if (reply.code) forget()
      else timers.once(forget, PUSHES_FOLLOW_MS)
      callback(reply)
    }
    this.spending.add(answered as ReplyFn)
    return answered
  }

  /** Without a battle socket the callback is never called. */
  sendBattleRequest<R extends Reply = Reply>(route: string, body?: Body, callback?: ReplyFn<R>): void {
    if (this.m_pBattlePomelo) this.m_pBattlePomelo.Request(route, body, callback && readable(callback))
    else console.error('CMD -> m_pBattlePomelo未连接')
  }
}
