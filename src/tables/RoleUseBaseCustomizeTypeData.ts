import { RoleType } from '#common/define/Enums'
import { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { isForSide } from '#tables/readers/StickerConfig'

/** A customization that roles choose, each for itself. */
export class RoleUseBaseCustomizeTypeData extends BaseCustomizeTypeData {
  /** The only role that can. */
  specRoleId!: number
}

/** Everything for the role alone, for its side and for all. */
export function isForRole(roleId: number): (row: RoleUseBaseCustomizeTypeData & { roleType: RoleType | undefined }) => boolean {
  const side = RoleConfig.inst.getTypeData(roleId)?.type ?? RoleType.ALL
  return (row) => row.specRoleId === roleId || isForSide(row, side)
}
