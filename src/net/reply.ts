import { netHooks } from '#net/netHooks'

/** What a server answers: no `code` or 0 is success. The fields of the operation stand beside these. */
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

/** The code that the client gives itself when no answer can come. */
export const LOST = 200
const RES_FAIL = 500

export const SERVER_FAILURE = { code: RES_FAIL, desc: '服务器内部错误', key: 'INTERNAL_ERROR' }

/** A reply whose body could not be read counts as a failure of the server, so that callers always get a record. */
export function readable<R extends Reply>(callback: ReplyFn<R>): (reply: R | undefined) => void {
  return (reply) => callback(reply ?? ({ code: RES_FAIL, error: SERVER_FAILURE } as R))
}

/** Whether the server has refused; the reason is shown as a toast. */
export function refused(reply: Reply): boolean {
  if (!reply.code) return false
  if (reply.errMsg) netHooks.toast(reply.errMsg)
  return true
}
