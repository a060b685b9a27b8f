import type { CallBackVo } from '#common/CallBackVo'

/** Calls a dialog's callback. The bound arguments come first, as one list, and stay bound, because the record may serve another dialog. */
export function answerCallback(callback: CallBackVo | null, ...results: unknown[]): void {
  callback?.handeler?.call(callback.thisObj, callback.arg ?? [], ...results)
}
