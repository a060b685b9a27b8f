import { ItemSubType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import type { ItemEntry, ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { ItemEntryConfig } from '#tables/readers/ItemEntryConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { isHumanEquip } from '#widgets/cells/cellItem'

/** By quality, which is also the level of an entry. */
export const EQUIP_COLORS = ['', '#FFFFFF', '#56F28E', '#51B8F5', '#BB9AF6', '#FED05A']

export function ownsGhost(): boolean {
  return MVCMgr.roleProxy.getRoleListByType(RoleType.GHOST, TypeDefine.USE_TYPE_HAS_ROLE).length > 0
}

export function campOfEquip(subType: ItemSubType): RoleType {
  return isHumanEquip(subType) ? RoleType.HUMAN : RoleType.GHOST
}

/** Skill equipment fits only one role. */
export function isSkillEquip(subType: ItemSubType): boolean {
  return subType === ItemSubType.ShuFive || subType === ItemSubType.ShuJudge
}

/** The role's name and what it gains; nothing when the tables lack either. */
export function describeEntry([roleID, entryID]: ItemEntry): string | undefined {
  const role = RoleConfig.inst.getTypeData(roleID)
  const entry = ItemEntryConfig.inst.getTypeData(entryID)
  return role && entry ? role.name + entry.desc : undefined
}

/** The entries of one level, a line each, in that level's colour. */
function entryLines(level: number, entries: readonly ItemEntry[]): string {
  const lines = entries.flatMap((entry) => describeEntry(entry) ?? []).map((words) => `附:${words}`)
  return lines.length > 0 ? StringUtil.toUbbHEX(lines.join('\n'), EQUIP_COLORS[level]) : ''
}

/** Fills a list whose rows have a "txtEntry": one row for each level at which the item has entries. */
export function listEntries(list: FuiList, { entryInfo }: ItemInfo): void {
  const levels = Object.entries(entryInfo)
  list.itemRenderer = (index, row: FuiComponent) => {
    const [level, entries] = levels[index]
    row.getChild('txtEntry').text = entryLines(Number(level), entries)
  }
  list.numItems = levels.length
}
