import type { RoleType } from '#common/define/Enums'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import type { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

/** Events of the panels to their window, on the module's bus. */
export const RoleBookEvent = {
  ON_SELECT_ROLE_CHANGED: 'ON_SELECT_ROLE_CHANGED',
  ON_ROLE_LIST_ANIM_END: 'ON_ROLE_LIST_ANIM_END',
  OPEN_ROLE_PROP_EVENT: 'open_role_prop_event',
  OPEN_ROLE_STORY_EVENT: 'open_role_story_event',
  CHANGE_ROLE_SKIN_EVENT: 'change_role_skin_event',
} as const

/** Body of the events about roles and skins. */
export interface RoleAndSkin {
  roleTD: RoleTypeData
  skinTD: RoleSkinTypeData
}

/** The tabs as pages of the window's controller. */
export enum RoleBookSelectType {
  roleAttrib,
  roleSkin,
  roleStory,
  roleTalent,
}

export interface RoleBookOpenParams {
  roleID?: number
  skinID?: number
  /** The first page, when no role is named. */
  roleType?: RoleType
  selectType?: SeletRoleType
  /** The finger points at the last talent that can be activated instead of the first. */
  newUnLockTalent?: boolean
  /** Also opens a chapter of the role's story. With one of the three flags below, a finger points to something there. */
  openStory?: boolean
  showFinger?: boolean
  getReward?: boolean
  canVote?: boolean
  /** Some callers send these two. They aren't used. */
  type?: number
  state?: number
}
