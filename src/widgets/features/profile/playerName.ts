import { StringUtil } from '#common/StringUtil'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Tagged } from '#platform/ui/text/Tagged'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'

export interface Named {
  userName?: string
  noble?: NobleInfo
}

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

/** At most six characters or twelve letters: for sentences, and for rows with room for the widest name. Other places take `nameWithDots` or `showName`. */
export function shortNameOf({ userName }: Named): string {
  return StringUtil.cutOutStr(oneLine(userName), NAME_UNITS)
}

export function nameInColor(player: Named): Tagged {
  return StringUtil.toUbb(shortNameOf(player), NoblePrivilegeConfig.inst.getNameColor(player.noble))
}

/** As short, and ending in dots if its letters are wide. */
export function nameWithDots(name: string): string {
  return fittingName(StringUtil.subChineseStr(name, NAME_UNITS))
}

/** The same in one line, and in the colour of the player's VIP level. */
export function showName(field: FuiTextField, player: Named): void {
  field.text = fittingName(shortNameOf(player))
  field.color = NoblePrivilegeConfig.inst.getNameColor(player.noble)
}
