import { StringUtil } from '#common/StringUtil'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'

const NAME_UNITS = 12

/** For fields that have room for one line, or that break their lines themselves. */
export function oneLine(text: string | undefined): string {
  return (text ?? '').replace(/\s+/g, ' ')
}

/** In widths of a Chinese character, as `widthOf` is. Names have up to six of these or twelve letters, so only names in wide letters exceed it. */
const MAX_WIDTH = 7
const widthOf = (letter: string) => (letter > 'ÿ' ? 1 : /[MWmw@%]/.test(letter) ? 0.92 : /[A-Z]/.test(letter) ? 0.66 : 0.56)

/** A name in wide letters ends in dots. It would become tiny, or cover what stands beside it. */
export function fittingName(name: string, maxWidth = MAX_WIDTH): string {
  const letters = [...name]
  let width = 0
  const end = letters.findIndex((letter) => {
    width += widthOf(letter)
    return width > maxWidth
  })
  return end < 0 ? name : `${letters.slice(0, end - 1).join('')}…`
}

/** Cut to six characters. */
export function shortName(name: string): string {
  return fittingName(StringUtil.subChineseStr(name, NAME_UNITS))
}

/** The same, in one line and in the colour of the player's VIP level. */
export function showPlayerName(field: FuiTextField, userName: string | undefined, noble: NobleInfo | undefined): void {
  field.text = fittingName(StringUtil.cutOutStr(oneLine(userName), NAME_UNITS))
  field.color = NoblePrivilegeConfig.inst.getNameColor(noble)
}
