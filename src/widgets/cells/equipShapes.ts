import { ItemSubType } from '#common/define/Enums'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

export interface EquipShape {
  id: number
  name: string
}

const CIRCLE = { id: 1, name: 'circle' }
const HEXAGON = { id: 2, name: 'hexagon' }
const SHAPES: Readonly<Record<number, EquipShape>> = {
  [ItemSubType.Dao]: CIRCLE,
  [ItemSubType.Gui]: CIRCLE,
  [ItemSubType.ShuFive]: HEXAGON,
  [ItemSubType.ShuJudge]: HEXAGON,
}

/** undefined for items that are no equipment. */
export function shapeOf(row: ItemTypeData | null): EquipShape | undefined {
  return SHAPES[row?.subType ?? 0]
}

/** The picture of its shape at its level. */
export function equipGround(row: ItemTypeData | null): string {
  return `equip_${shapeOf(row)?.id ?? 0}_${row?.level ?? 1}`
}

export function isHumanEquip(subType: ItemSubType): boolean {
  return subType === ItemSubType.Dao || subType === ItemSubType.ShuFive
}
