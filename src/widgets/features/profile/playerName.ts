import { StringUtil } from '#common/StringUtil'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'

const NAME_UNITS = 12

/** For fields that have room for one line, or that break their lines themselves. */
export function oneLine(text: string | undefined): string {
  return (text ?? '').replace(/\s+/g, ' ')
}

/** Cut to six characters, in the colour of the player's VIP level. */
export function showPlayerName(field: FuiTextField, userName: string | undefined, noble: NobleInfo | undefined): void {
  field.text = StringUtil.cutOutStr(oneLine(userName), NAME_UNITS)
  field.color = NoblePrivilegeConfig.inst.getNameColor(noble)
}
