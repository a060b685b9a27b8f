import type { VIPScreen } from '#common/define/Enums'
import { BundleDefine, FixType, Privilege } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import type { NobleLevelUpExpTypeData } from '#tables/readers/NobleLevelUpExpConfig'
import { NobleLevelUpExpConfig } from '#tables/readers/NobleLevelUpExpConfig'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

export interface VIPParams {
  type?: VIPScreen
  delayCookie?: number
  /** The level to show first, and the privilege to select. */
  level?: number
  priv?: number
}

/** Privileges that are decorations, with the field of the player's record that names the worn one. */
const WORN_FIELDS = {
  [Privilege.CHAT_COLOR]: 'chatContentFrameID',
  [Privilege.BARRAGE_COLOR]: 'raceFrameID',
  [Privilege.BUBBLE]: 'chatFrameID',
  [Privilege.HEAD_FRAME]: 'headFrameID',
} as const

export function wornFor(privilege: number): FrameTypeData | null {
  return privilege in WORN_FIELDS ? FrameConfig.inst.getTypeData(GlobalValue.userInfo[WORN_FIELDS[privilege as keyof typeof WORN_FIELDS]]) : null
}

export function myNoble(): Required<NobleInfo> {
  const { level = 0, hisLevel = 0, exp = 0, setUp = 0 } = GlobalValue.userInfo.noble ?? {}
  return { level, hisLevel, exp, setUp }
}

/** All levels except 0, which players have who aren't VIPs. */
export function vipLevels(): NobleLevelUpExpTypeData[] {
  return NobleLevelUpExpConfig.inst.dicList.filter(({ level }) => level > 0)
}

/** Sorted by id. */
export function privilegesAt(level: number): NoblePrivilegeTypeData[] {
  return NoblePrivilegeConfig.inst.dicList.filter(({ openLevel }) => openLevel <= level).sort((a, b) => a.id - b.id)
}

/** The progress towards the next level, or towards the shown level if that is higher. */
export function progressOf({ level, exp }: { level: number; exp: number }, shown: number, need: (level: number) => number) {
  const target = Math.max(shown, level + 1)
  return { target, missing: need(target) - exp, percent: (100 * (exp - need(level))) / (need(target) - need(level)) }
}

/** As high as the holder. `isLarge`: shows the large emblem instead of the small badge. */
export function showBadge(holder: FuiComponent, level: number, isLarge = false): void {
  const loader = ImageLoaderCom.inside(holder)
  loader.showLoading = false
  loader.setFixed(FixType.FIX_HEIGHT)
  loader.loadBundle(BundleDefine.VIP_ICON, isLarge ? `${level}_b` : level)
}
