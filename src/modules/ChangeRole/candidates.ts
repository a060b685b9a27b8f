/** The order of the roles and the state of each, by what they are chosen for. */

import type { RoleType } from '#common/define/Enums'
import { CHANGE_ROLE_ENTRY_TYPE } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { isAtWeekLimit, roleInUse } from '#widgets/features/roles/roleFacts'

const { TRAINING_GYM, COPY_LEVEL, CUSTOMIZE } = CHANGE_ROLE_ENTRY_TYPE

/** Also the pages of a head icon's "stateC". */
export enum RoleState {
  empty,
  weekMaxExp,
  noGym,
  noOwn,
  /** The role isn't owned, but there are trial cards. */
  tyk,
}

export interface Candidate {
  id: number
  type: RoleType
  /** 0 without a record. */
  level: number
  isOwned: boolean
  isLastUsed: boolean
  isAtWeekLimit: boolean
  trialCards: number
  /** The server allows its training. The table may still name a later date for it. */
  isTrainable: boolean
  isOpenInTraining: boolean
}

/** In a list of both camps no role counts as the last used one. */
export function candidateOf({ id, type }: RoleTypeData, camp: RoleType): Candidate {
  const record = MVCMgr.roleProxy.getRoleInfo(id)
  return {
    id,
    type,
    level: record?.level ?? 0,
    isOwned: !!record?.hasRole,
    isLastUsed: roleInUse(camp)?.roleID === id,
    isAtWeekLimit: isAtWeekLimit(record),
    trialCards: MVCMgr.itemProxy.getTykAmount(id),
    isTrainable: MVCMgr.trainingCampProxy.getRoleTrainingEnable(id),
    isOpenInTraining: RoleConfig.inst.checkRoleOpenInTraining(id),
  }
}

function getOrderID({ isOwned, isLastUsed, isAtWeekLimit, trialCards }: Candidate): number {
  if (!isOwned) return trialCards > 0 ? 2 : 3
  if (isLastUsed) return 0
  return isAtWeekLimit ? 1.1 : 1.9
}

type Order = (a: Candidate, b: Candidate) => number

const flaggedFirst = (flag: 'isOwned' | 'isTrainable' | 'isAtWeekLimit', a: Candidate, b: Candidate) => Number(b[flag]) - Number(a[flag])

const defaultOrder: Order = (a, b) => getOrderID(a) - getOrderID(b) || a.level - b.level || b.id - a.id

const gymOrder: Order = (a, b) => {
  if (!a.isOwned || !b.isOwned) return flaggedFirst('isOwned', a, b) || b.id - a.id
  return flaggedFirst('isTrainable', a, b) || flaggedFirst('isAtWeekLimit', b, a) || b.level - a.level
}

export function orderFor(entryType: CHANGE_ROLE_ENTRY_TYPE, descending: boolean): Order {
  if (entryType !== COPY_LEVEL) return entryType === TRAINING_GYM ? gymOrder : defaultOrder
  return (a, b) => flaggedFirst('isOwned', a, b) || (descending ? b.level - a.level : a.level - b.level) || a.type - b.type || b.id - a.id
}

export function stateOf(role: Candidate, entryType: CHANGE_ROLE_ENTRY_TYPE): RoleState {
  if (!role.isOwned) {
    const allowsTrial = ![TRAINING_GYM, COPY_LEVEL, CUSTOMIZE].includes(entryType)
    return allowsTrial && role.trialCards > 0 ? RoleState.tyk : RoleState.noOwn
  }
  if (entryType === TRAINING_GYM && !(role.isTrainable && role.isOpenInTraining)) return RoleState.noGym
  return role.isAtWeekLimit ? RoleState.weekMaxExp : RoleState.empty
}

/** Why a role in that state can't be chosen. */
export const OBJECTIONS: Partial<Record<RoleState, string>> = { [RoleState.noGym]: '该角色暂未开放训练哦', [RoleState.noOwn]: '你未拥有该角色' }
