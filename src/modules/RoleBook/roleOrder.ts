import type { RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { roleInUse } from '#widgets/features/roles/roleFacts'

export interface RoleStanding {
  id: number
  /** 0: the player has never had the role. */
  level: number
  isOwned: boolean
  isForEver: boolean
  isCurrent: boolean
  hasTrialCards: boolean
}

/** First the current role, then owned ones by level (permanent before limited ones), then those with trial cards, then the rest. */
export function getRoleOrderID({ level, isOwned, isForEver, isCurrent, hasTrialCards }: RoleStanding): number {
  const belowTop = 0.01 * (100 - (level || 1))
  if (!isOwned) return hasTrialCards ? 5 + belowTop : 6
  return isCurrent ? 1 : (isForEver ? 2.001 : 2.002) + belowTop
}

export function compareStandings(a: RoleStanding, b: RoleStanding): number {
  return getRoleOrderID(a) - getRoleOrderID(b) || b.id - a.id
}

function standingOf({ id, type }: RoleTypeData): RoleStanding {
  const role = MVCMgr.roleProxy.getRoleInfo(id)
  return {
    id,
    level: role?.level ?? 0,
    isOwned: !!role?.hasRole,
    isForEver: !!role?.forever,
    isCurrent: roleInUse(type)?.roleID === id,
    hasTrialCards: MVCMgr.itemProxy.getTykAmount(id) > 0,
  }
}

export function getAllRoleList(camp: RoleType): RoleTypeData[] {
  return RoleConfig.inst.getListByType(camp).sort((a, b) => compareStandings(standingOf(a), standingOf(b)))
}
