/** The lines of the attribute page. */
import type { DivDescSum } from '#models/EquipModel'
import { EquipModel } from '#models/EquipModel'
import { listOf } from '#tables/listOf'
import { PropConfig } from '#tables/readers/PropConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { ValueDescConfig } from '#tables/readers/ValueDescConfig'

export type PropValue = Pick<DivDescSum, 'desc' | 'value' | 'maxValue' | 'unit'>

const COLORS = { capped: '#D5AD5C', some: '#7EA8BF', none: '#7E8186' }

const valueDesc = (id: number | undefined) => (id === undefined ? null : ValueDescConfig.inst.getTypeData(id))

/** First the role's own values, with what equipment and skin add. Then the other bonuses that it has, then those that it could get. */
export function propValuesOf(role: RoleTypeData, skin: RoleSkinTypeData): PropValue[] {
  const bonuses = EquipModel.inst.getAllDivDescMapByRole(role.id, true)
  const [raisedBySkin, skinBonus = 0] = (skin.id !== role.defaultSkin && skin.skinProps?.[0]) || []
  const own = PropConfig.inst.getAllShowPropByRoleType(role.type).map(({ id, name, desc, max, affectValueDesc }) => {
    const affecting = listOf(affectValueDesc)
    const base = Number(role[name as keyof RoleTypeData]) || 0
    const value = affecting.reduce((sum, one) => sum + (bonuses[one]?.value ?? 0), base + (id === raisedBySkin ? skinBonus : 0))
    return { desc, value, maxValue: max, unit: valueDesc(affecting.at(-1))?.unit ?? '' }
  })
  const lacking = listOf(role.equipDivDesc).flatMap((id) => (bonuses[id] ? [] : (valueDesc(id) ?? [])))
  return [
    ...own,
    ...Object.values(bonuses).filter(({ isAffectBase }) => !isAffectBase),
    ...lacking.map(({ desc, max1, unit1 }) => ({ desc, value: 0, maxValue: max1, unit: unit1 })),
  ]
}

/** The amount without a sign, because a shorter cool-down is a gain too. */
export function formatProp({ value, maxValue, unit }: Omit<PropValue, 'desc'>): { text: string; color: string } {
  const rounded = Math.round(value * 100) / 100
  const isCapped = maxValue > 0 && Math.abs(rounded) >= maxValue
  const shown = isCapped ? maxValue : rounded
  const text = unit === '%' ? `${Math.abs(Math.round(shown))}%` : String(Math.abs(shown))
  return { text, color: isCapped ? COLORS.capped : rounded === 0 ? COLORS.none : COLORS.some }
}
