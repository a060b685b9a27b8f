/*
 * Picks from a role's table row the few numbers that count for its side.
 */
import { RoleType } from '#common/define/Enums'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'

type Values = Partial<Pick<RoleTypeData, 'moveSpeed' | 'fanScope' | 'power' | 'attackDamage'>>

export const PropMapValueConfig = {
  /** The properties by which roles of one side are compared. */
  getPropMapValue(roleId: number): Values | null {
    const role = RoleConfig.inst.getTypeData(roleId)
    if (!role) return null
    const { type, moveSpeed, fanScope, power, attackDamage } = role
    // Both sides share moveSpeed and fanScope; a HUMAN role adds power, a role of any other type
    // attackDamage.
    return type === RoleType.HUMAN ? { moveSpeed, fanScope, power } : { moveSpeed, fanScope, attackDamage }
  },
}
