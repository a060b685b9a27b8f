/** The ways in which request handlers pass a reply on. */
import type { CallBackVo } from '#common/CallBackVo'
import type { Reply, ReplyFn } from '#net/reply'
import { showMessage, showRefusal } from '#net/reply'

/** What gets the reply: a function, a callback record, or nothing. */
export type Callback<R extends Reply = Reply> = ReplyFn<R> | CallBackVo | null

/** 0: the server has done it. */
export type Code = number

export type CodeCallback = ((code: Code, errMsg?: string) => void) | null

export function tell<R extends Reply>(callback: Callback<R> | undefined, reply: R): void {
  if (typeof callback === 'function') callback(reply)
  else callback?.apply(reply)
}

/** The caller tells the player what there is to tell. */
export function silently<R extends Reply>(callback?: Callback<R>): ReplyFn<R> {
  return (reply) => tell(callback, reply)
}

/** The caller hears first, so that a screen has put itself right when the reason of a refusal shows. */
export function withRefusal<R extends Reply>(callback?: Callback<R>): ReplyFn<R> {
  return (reply) => {
    tell(callback, reply)
    showRefusal(reply)
  }
}

/** The caller hears first; then any `errMsg` shows, whatever the code. */
export function withMessage<R extends Reply>(callback?: Callback<R>): ReplyFn<R> {
  return (reply) => {
    tell(callback, reply)
    showMessage(reply)
  }
}

export function codeTo(callback?: CodeCallback): ReplyFn {
  return ({ code = 0, errMsg }) => callback?.(code, errMsg)
}

/** The reply, after the reason of a refusal was shown. */
export async function replyOf<R extends Reply>(request: Promise<R>): Promise<R> {
  const reply = await request
  showRefusal(reply)
  return reply
}

/** The code, after the reason of a refusal was shown. */
export async function codeOf(request: Promise<Reply>): Promise<Code> {
  return (await replyOf(request)).code ?? 0
}
