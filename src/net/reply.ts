import { netHooks } from '#net/netHooks'
import { traitsOf } from '#net/operations'

/** A server's reply. Without a `code`, or with 0, the request was successful. Each operation adds fields of its own. */
export interface Reply {
  /** 1 refused, 200 lost with the connection, 500 failure of the server; some operations have codes of their own. */
  code?: number
  /** The reason of a refusal, to be shown. */
  errMsg?: string
  /** Sent with code 500. */
  error?: { code: number; desc: string; key: string }
  // biome-ignore lint/suspicious/noExplicitAny: a reply comes from outside, each caller knows its fields
  [field: string]: any
}

export type ReplyFn<R extends Reply = Reply> = (reply: R) => void

export const REFUSED = 1
/** The code that the client gives itself when no answer can come. */
export const LOST = 200
/** For what hasn't been done: the player may simply try again. */
export const LOST_TEXT = '网络异常，请稍后再试'
const RES_FAIL = 500

/** The server may have done these, so the player must not read that they have failed, nor that he should try again. */
const PURCHASE_OPEN_TEXT = '购买结果正在确认，请勿重复购买'
const OPEN_TEXT = '操作结果正在确认，请稍后查看'

/** For a request whose answer was lost with the connection, or hasn't come in time. `wasSent` false: there was no connection to send it on. */
export function unansweredReply(route: string, request: object, wasSent = true): Reply {
  const { kind } = traitsOf(route, request)
  if (kind === 'own') return { code: LOST }
  if (kind === 'look' || !wasSent) return { code: LOST, errMsg: LOST_TEXT }
  return { code: LOST, errMsg: kind === 'purchase' ? PURCHASE_OPEN_TEXT : OPEN_TEXT }
}

export const SERVER_FAILURE = { code: RES_FAIL, desc: '服务器内部错误', key: 'INTERNAL_ERROR' }

/** A reply whose body could not be read counts as a failure of the server, so that callers always get a record. */
export function readable<R extends Reply>(callback: ReplyFn<R>): (reply: R | undefined) => void {
  return (reply) => callback(reply ?? ({ code: RES_FAIL, error: SERVER_FAILURE } as R))
}

/** The result of an operation: the server's reply, or only its code. */
export type Answer = Reply | number
/** The callback of an operation. It gets the reply, or its code and reason. */
export type AnswerFn = (answer: Answer, errMsg?: string) => void

const shown = new WeakSet<Reply>()

/** Shows the text of a reply. A second call does nothing, because the request handler and its caller may both show it. */
export function showMessage(reply: Reply): void {
  if (!reply.errMsg || shown.has(reply)) return
  shown.add(reply)
  netHooks.toast(reply.errMsg)
}

const replyOf = (answer: Answer, errMsg?: string): Reply => (typeof answer === 'number' ? { code: answer, errMsg } : answer)

/** Shows the reason if the server has refused the request; nothing after a lost connection or a failure of the server. */
export function showServerRefusal(reply: Reply): void {
  if (reply.code === REFUSED) showMessage(reply)
}

/** Shows the reason if the server has refused. `otherwise`: the text for a refusal that gives no reason. A lost answer isn't called one. */
export function showRefusal(answer: Answer, otherwise?: string): void {
  const reply = replyOf(answer)
  if (!reply.code) return
  if (reply.errMsg) showMessage(reply)
  else if (otherwise) netHooks.toast(reply.code === LOST ? OPEN_TEXT : otherwise)
}

/**
 * Whether the server has accepted a request. If not, the reason is shown to the player. Takes an answer, the promise of
 * one, or a function that passes its argument on as the callback of an operation.
 */
export function isAccepted(answer: Answer, otherwise?: string): boolean
export function isAccepted(request: Promise<Answer> | ((answered: AnswerFn) => void), otherwise?: string): Promise<boolean>
export function isAccepted(asked: Answer | Promise<Answer> | ((answered: AnswerFn) => void), otherwise?: string): boolean | Promise<boolean> {
  if (typeof asked === 'function') {
    const called = new Promise<Reply>((resolve) => asked((answer, errMsg) => resolve(replyOf(answer, errMsg))))
    return isAccepted(called, otherwise)
  }
  if (asked instanceof Promise) return asked.then((answer) => isAccepted(answer, otherwise))
  showRefusal(asked, otherwise)
  return !replyOf(asked).code
}
