/** Entries: bonuses for single roles, which a piece of equipment gains at its two highest levels. */
import { ItemSubType, RoleType } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { rowOf, rows } from '#server/tables'

const FIRST_ENTRY_LEVEL = 4
/** How many roles can get the entries of a piece that everybody can wear. */
const CANDIDATES = 3

export function campOfEquipment(subType: unknown): RoleType {
  const ofHumans: unknown[] = [ItemSubType.Dao, ItemSubType.ShuFive, ItemSubType.ShuFiveUpgradeCard]
  return ofHumans.includes(subType) ? RoleType.HUMAN : RoleType.GHOST
}

/** The entries that are due at the level, added to those that the piece has. Its `rid` decides, so that tests stay alike. */
export function withEntries(misc: Body, level: number, rid: number): Body {
  const { entryRoleGroup = [] } = misc
  const entries = rows('itemEntry')
  const entryInfo = { ...misc.entryInfo }
  for (let due = FIRST_ENTRY_LEVEL; due <= level && entryRoleGroup.length > 0; due++) {
    entryInfo[due] ??= [[entryRoleGroup[(rid + due) % entryRoleGroup.length], entries[(rid + due) % entries.length].id]]
  }
  return { ...misc, entryInfo }
}

/** Nothing for what is no equipment. `roles`: its candidates, when the player has chosen them. */
export function miscOfNew(id: number, rid: number, roles?: readonly number[]): Body | undefined {
  const row = rowOf('item', id)
  if (!row?.divDesc) return undefined
  const camp = rows('role').filter(({ type, isShow }) => isShow && type === campOfEquipment(row.subType))
  const drawn = camp.slice(0, CANDIDATES).map((_, i) => camp[(rid + i) % camp.length].id)
  return withEntries({ feedExp: 0, entryRoleGroup: roles ?? (row.owner ? [row.owner] : drawn) }, row.level ?? 1, rid)
}
