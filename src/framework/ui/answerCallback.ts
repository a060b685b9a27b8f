import type { CallBackVo } from '#common/CallBackVo'

/** Calls a dialog's callback with its bound arguments as one list, followed by the results. The callback can be used again, unlike after `apply`. */
export function answerCallback(callback: CallBackVo | null, ...results: unknown[]): void {
  callback?.handeler?.call(callback.thisObj, callback.arg ?? [], ...results)
}
