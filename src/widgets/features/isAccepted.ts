import { refused } from '#net/reply'
import type { CodeCallback } from '#session/handlers/replies'

/** For requests that answer with a code: tells whether the server agreed, after showing the reason of a refusal. */
export function isAccepted(send: (answered: NonNullable<CodeCallback>) => void): Promise<boolean> {
  return new Promise((settle) => send((code, errMsg) => settle(!refused({ code, errMsg }))))
}
