import type { CHANGE_ROLE_ENTRY_TYPE, RoleType } from '#common/define/Enums'
import type { RoleTypeData } from '#tables/readers/RoleConfig'

export interface ChangeRoleOpenParams {
  /** What the role is chosen for. */
  entryType?: CHANGE_ROLE_ENTRY_TYPE
  camp?: RoleType
  /** The role that is chosen at first. */
  oldId?: number | string
  /** The skin that the seat has; without a seat it is the one in use. */
  oldSkinId?: number
  /** For copying a level: the highest levels first. */
  desc?: boolean
  showLevel?: boolean
  /** Called on confirming, before the action of the entry type. */
  resultCb?(roleType: RoleType, roleId: string, skinId: number): void
  /** false refuses the role. */
  selRoleCb?(roleType: RoleType, roleId: string): boolean
  /** true greys the role out. */
  roleGrayCb?(roleId: number): boolean
}

/** Events on the module's bus. */
export const ChangeRoleEvent = { CHANGE_SKIN_EVENT: 'change_skin_event' } as const

export interface SkinChoice {
  roleTD: RoleTypeData
  skinID: number
}
