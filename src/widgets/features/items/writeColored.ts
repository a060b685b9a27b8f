import { StringUtil } from '#common/StringUtil'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiTextField } from '#platform/ui/FuiTextField'

/** As a tag, because such colours are darkened on paper. Plain texts read it too. */
export function writeColored(words: FuiObject, text: string, color: string): void {
  if (words instanceof FuiTextField) words.markup = true
  words.text = StringUtil.toUbbHEX(text, color)
}
