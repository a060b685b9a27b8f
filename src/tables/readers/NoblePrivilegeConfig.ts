import { hasBit } from '#common/CBitOperation'
import { HIDE_TYPE, Privilege } from '#common/define/Enums'
import type { NobleInfo } from '#models/vo/NobleInfo'
import { Color } from '#platform/util/Color'
import { BaseConfig } from '#tables/BaseConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { registerTable } from '#tables/registry'

type Noble = NobleInfo | null | undefined

/** The type of the decorations that colour names. */
const NAME_COLORS = 6

/** What players of some VIP level may do or get. */
export class NoblePrivilegeTypeData {
  id!: number
  name!: string
  /** The privilege's place among those of the same `openLevel`. */
  orderId!: number
  /** The privilege's switch in the settings: its place (0: there is none), its title, what it sends, and its words while locked. */
  settingSort!: number
  settingName!: string
  hideType!: HIDE_TYPE
  tip!: string
  /** Lowest VIP level that has it. Without one, nobody does. */
  openLevel = Infinity
  /** Value for VIP level n at n - 1. */
  data!: number[]

  /** undefined for players who don't have it. */
  valueAt(level: number): number | undefined {
    return level >= this.openLevel ? this.data[level - 1] : undefined
  }

  /** The colour of a privilege whose values are decorations. */
  getFrameColor(level: number): Color | undefined {
    const frame = this.valueAt(level)
    return frame === undefined ? undefined : FrameConfig.inst.getTypeData(frame)?.ccColor
  }
}

export class NoblePrivilegeConfig extends BaseConfig<NoblePrivilegeTypeData> {
  declare static readonly inst: NoblePrivilegeConfig
  protected readonly typeDataClass = NoblePrivilegeTypeData

  getNameColor(noble: Noble): Color {
    const own = noble && !hides(noble, HIDE_TYPE.nameColor) ? this.getTypeData(Privilege.NAME_COLOR)?.getFrameColor(noble.level ?? 0) : undefined
    return own ?? FrameConfig.inst.getDefaultByType(NAME_COLORS)?.ccColor ?? new Color()
  }

  canShowVip(noble: Noble): boolean {
    return !!noble && (noble.level ?? 0) >= 1 && !hides(noble, HIDE_TYPE.symbol)
  }

  canShowLike(noble: Noble): boolean {
    return !!noble && (noble.level ?? 0) >= (this.getTypeData(Privilege.LIKE)?.openLevel ?? Infinity) && !hides(noble, HIDE_TYPE.like)
  }
}

function hides(noble: NobleInfo, privilege: HIDE_TYPE): boolean {
  return hasBit(noble.setUp, privilege - 1)
}

registerTable('noblePrivilege', NoblePrivilegeConfig)
