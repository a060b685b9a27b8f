/** Ways in which request handlers pass a reply on to their callers. */
import type { CallBackVo } from '#common/CallBackVo'
import type { Reply, ReplyFn } from '#net/reply'
import { showMessage, showRefusal } from '#net/reply'

/** Gets the reply: a function or a callback record. */
export type Callback<R extends Reply = Reply> = ReplyFn<R> | CallBackVo | null

/** 0: the request was accepted. */
export type Code = number

export type CodeCallback = ((code: Code, errMsg?: string) => void) | null

export function passReply<R extends Reply>(callback: Callback<R> | undefined, reply: R): void {
  if (typeof callback === 'function') callback(reply)
  else callback?.apply(reply)
}

/** Shows nothing: that is left to the caller. */
export function withoutMessage<R extends Reply>(callback?: Callback<R>): ReplyFn<R> {
  return (reply) => passReply(callback, reply)
}

/** Calls back first and then shows the reason of a refusal, so that the caller's screen is up to date by then. */
export function withRefusal<R extends Reply>(callback?: Callback<R>): ReplyFn<R> {
  return (reply) => {
    passReply(callback, reply)
    showRefusal(reply)
  }
}

/** Calls back first and then shows `errMsg`, also after a success. */
export function withMessage<R extends Reply>(callback?: Callback<R>): ReplyFn<R> {
  return (reply) => {
    passReply(callback, reply)
    showMessage(reply)
  }
}

export function passCode(callback?: CodeCallback): ReplyFn {
  return ({ code = 0, errMsg }) => callback?.(code, errMsg)
}

/** Shows the reason of a refusal and returns the reply. */
export async function replyShowingRefusal<R extends Reply>(request: Promise<R>): Promise<R> {
  const reply = await request
  showRefusal(reply)
  return reply
}

/** Shows the reason of a refusal and returns the code. */
export async function codeShowingRefusal(request: Promise<Reply>): Promise<Code> {
  return (await replyShowingRefusal(request)).code ?? 0
}
