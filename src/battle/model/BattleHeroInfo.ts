/*
 * Holds what is known about one hero entity and resolves its role and skin ids to table rows.
 * Entries may be partial, so doHeroData can be called again for the same hero and merges each one
 * into the fields.
 */
import type { HeroEntry } from '#battle/define/snapshot'
import { RoleType } from '#common/define/Enums'
import type { Customizations } from '#tables/readers/EffectSuffixConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** Role and looks of one hero entity. */
export class BattleHeroInfo {
  userID = ''
  roleId = 0
  roleTypeData: RoleTypeData | null = null
  roleType = RoleType.ALL
  skinId = 0
  skinTypeData: RoleSkinTypeData | null = null
  useCustomize: Customizations | undefined
  crowStatus: number | undefined
  touchDistance: number | undefined

  constructor(readonly uid: string) {}

  /** Fields that are missing in the entry keep their values. */
  doHeroData(entry: Partial<HeroEntry>): void {
    this.userID = String(entry.userID ?? this.userID)
    // Has to be set before the role row is looked up, because getPlayed takes the role type as
    // well as the id.
    this.roleType = entry.roleType ?? this.roleType
    this.useCustomize = entry.useCustomize ?? this.useCustomize
    this.crowStatus = entry.crowStatus ?? this.crowStatus
    this.touchDistance = entry.touchDistance ?? this.touchDistance
    if (entry.roleId !== undefined) {
      this.roleId = entry.roleId
      this.roleTypeData = RoleConfig.inst.getPlayed(entry.roleId, this.roleType)
    }
    if (entry.skinId !== undefined) {
      this.skinId = entry.skinId
      // The skin lookup depends on the role row, so the role block must come first.
      this.skinTypeData = RoleSkinConfig.inst.getWorn(entry.skinId, this.roleTypeData)
    }
  }
}
