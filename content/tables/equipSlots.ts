import type { ItemSubType } from '#common/define/Enums'

/** The role level that opens each slot, from slot 1 on. */
const LEVELS = [1, 5, 10, 15, 25, 20, 30, 35, 40, 45, 48, 50]
/** Slots for equipment that belongs to one role. */
export const SKILL_SLOTS = [4, 5, 9, 12]

/** The twelve slots, which are the same for both camps. */
export function slotRows(common: ItemSubType, skill: ItemSubType) {
  return LEVELS.map((roleLevel, i) => ({
    id: i + 1,
    roleLevel,
    subType: SKILL_SLOTS.includes(i + 1) ? skill : common,
    slotId: LEVELS.filter((level) => level <= roleLevel).length,
  }))
}
