import { StringUtil } from '#common/StringUtil'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TextValue } from '#platform/ui/text/Tagged'

/** As a tag, because such colours are darkened on paper. */
export function writeColored(words: FuiObject, text: TextValue, color: string): void {
  words.text = StringUtil.toUbbHEX(text, color)
}
