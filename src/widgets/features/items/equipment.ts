import { ItemQuality, ItemSubType, RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { ItemEntry, ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { ItemEntryConfig } from '#tables/readers/ItemEntryConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { isHumanEquip } from '#widgets/cells/equipShapes'
import { writeColored } from '#widgets/features/items/writeColored'

/** By quality, which is also the level of an entry. */
export const EQUIP_COLORS = ['', '#FFFFFF', '#56F28E', '#51B8F5', '#BB9AF6', '#FED05A']

export function ownsGhost(): boolean {
  return MVCMgr.roleProxy.ownsRoleOf(RoleType.GHOST)
}

export function campOfEquip(subType: ItemSubType): RoleType {
  return isHumanEquip(subType) ? RoleType.HUMAN : RoleType.GHOST
}

/** Skill equipment fits only one role. */
export function isSkillEquip(subType: ItemSubType): boolean {
  return subType === ItemSubType.ShuFive || subType === ItemSubType.ShuJudge
}

/** The role's name and what it gains; nothing when the tables lack either. */
export function describeEntry([roleID, entryID]: ItemEntry): Tagged | undefined {
  const role = RoleConfig.inst.getTypeData(roleID)
  const entry = ItemEntryConfig.inst.getTypeData(entryID)
  return role && entry ? tagged`${role.name}${Tagged.of(entry.desc)}` : undefined
}

/** Less of the ground is seen below the golden words of the highest entries. */
const TOP_GROUND_ALPHA = 0.6

/** Fills a list whose rows have a "txtEntry": one row for each level at which the item has entries, in that level's colour, with a line for each entry. */
export function listEntries(list: FuiList, { entryInfo }: ItemInfo): void {
  const levels = Object.entries(entryInfo)
  list.itemRenderer = (index, row: FuiComponent) => {
    const [level, entries] = levels[index]
    const lines = entries.flatMap((entry) => describeEntry(entry) ?? []).map((words) => tagged`附:${words}`)
    writeColored(row.getChild('txtEntry'), Tagged.join(lines, '\n'), EQUIP_COLORS[Number(level)])
    const ground = row.findChild('bgImg')
    if (ground) ground.alpha = Number(level) === ItemQuality.Orange ? TOP_GROUND_ALPHA : 1
  }
  list.numItems = levels.length
  list.resizeToFit()
}
