import type { ItemSubType } from '#common/define/Enums'
import { ItemFilterType, ItemQuality } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { EquipModel } from '#models/EquipModel'
import { ItemEquipsInfo } from '#models/vo/ItemEquipsInfo'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { isSkillEquip } from '#widgets/features/items/equipment'

/** From this quality on each piece is listed by itself. */
const LISTED_SINGLY_FROM = ItemQuality.Purple

export function subTypeAt(role: RoleInfo, pos: number): ItemSubType {
  return EquipModel.inst.getSlotConfig(role.type).getTypeData(pos)!.subType
}

/** What the role could put into that slot, even if other roles wear it. */
export function slotCandidates(role: RoleInfo, pos: number): ItemInfo[] {
  const subType = subTypeAt(role, pos)
  const items = MVCMgr.itemProxy.getItemListByFilter([
    { filter: ItemFilterType.SUBTYPE, data: subType },
    { filter: ItemFilterType.UN_EQUIP_ON_ROLE, data: role.id },
    ...(isSkillEquip(subType) ? [{ filter: ItemFilterType.ROLE, data: role.id }] : []),
  ])
  return items.filter(({ expried }) => !expried)
}

/** The piece that is shown for the whole group. */
export function shownOf(group: ItemEquipsInfo, isForRole: boolean): ItemInfo {
  return (isForRole && group.specialItemInfo) || group.itemInfo!
}

/** Pieces with the same bonus form a group. `isForRole`: only groups with a piece that suits the role. The best come first. */
export function groupCandidates(items: readonly ItemInfo[], roleID: number, isForRole: boolean): ItemEquipsInfo[] {
  const groups = new Map<string, ItemEquipsInfo>()
  const groupsForRole = new Set<ItemEquipsInfo>()
  for (const item of items) {
    const isUnique = item.itemTypeData.quality >= LISTED_SINGLY_FROM
    const id = isUnique ? `${item.divDescId}_${item.rid}` : String(item.divDescId)
    const group = groups.get(id) ?? Object.assign(new ItemEquipsInfo(), { id, sameId: item.divDescId ?? 0, selectRoleID: roleID })
    groups.set(id, group)
    group.setEquip(item)
    if ((isUnique ? item.entryRoleIDs : item.entryRoles).map(Number).includes(roleID)) groupsForRole.add(group)
  }
  return [...(isForRole ? groupsForRole : groups.values())].sort((one, other) => {
    const [a, b] = [shownOf(one, isForRole), shownOf(other, isForRole)]
    return b.itemTypeData.quality - a.itemTypeData.quality || b.feedExp - a.feedExp
  })
}
