import { StringUtil } from '#common/StringUtil'
import { Toasts } from '#framework/ui/Toasts'

/** Copies the text, and shows `copied` if the browser lets us. */
export function copyAndTell(text: unknown, copied: string): void {
  Toasts.show(StringUtil.copyToClipboard(text) ? copied : '复制失败，请手动记下')
}
