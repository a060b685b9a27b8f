import type { CallBackVo } from '#common/CallBackVo'

/** Tells a dialog's caller. What was bound comes first, as one list, and stays bound: the record may serve another dialog. */
export function answerCallback(callback: CallBackVo | null, ...results: unknown[]): void {
  callback?.handeler?.call(callback.thisObj, callback.arg ?? [], ...results)
}
