/*
 * Decides what happens when the player uses an item from the bag. The item first goes through a
 * check chosen by its sub-type or id, and a refusal is explained there by dialog, alert or toast.
 * An item that passes either opens the shop where it is spent or is handed to the item proxy,
 * whose work is awaited. The checks share one test of whether a role is usable.
 */
import { ItemId, ItemSubType, RoleType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure, showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { ItemHandler } from '#session/handlers/ItemHandler'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { isHumanEquip } from '#widgets/cells/equipShapes'
import { ownsGhost } from '#widgets/features/items/equipment'

/**
 * Only builds the opener; the store opens when the returned function runs. Without a sub-page, or
 * with 0, the spread adds nothing and the key is left out.
 */
const openTreasure = (subPage?: number) => () => ModuleMgr.openModule(UIDefine.Store, false, { gotoPage: StorePage.Treasure, ...(subPage && { subPage }) })

/** By sub-type of the items that are spent in a shop. */
const SHOPS: Partial<Record<number, () => void>> = {
  [ItemId.TREASURE_TICKET]: openTreasure(),
  [ItemId.STAR]: openTreasure(),
  [ItemId.STONE]: openTreasure(1),
  [ItemId.RMB_TICKET]: () => ModuleMgr.openModule(UIDefine.RmbTicket, true, { type: 1 }),
}

const ROLE_PAGES: Partial<Record<number, StorePage>> = { [RoleType.HUMAN]: StorePage.Human, [RoleType.GHOST]: StorePage.Ghost }

export async function bagItemUse(item: ItemInfo): Promise<void> {
  if (!checkUsable(item)) return
  // The lookup goes by item id, not by sub-type.
  const shop = SHOPS[item.id]
  if (shop) shop()
  else await MVCMgr.itemProxy.useItem(item)
}

/** If not, the player is told why. */
function checkUsable(item: ItemInfo): boolean {
  const row = item.itemTypeData
  if (row.subType === ItemSubType.ExclusiveExpBook) return checkExpCard(item)
  // Both ends of the id range count as skin cards.
  if (item.id >= ItemId.SKIN_MINGREN_FOREVER && item.id <= ItemId.SKIN_MINGREN_TIME) return checkSkinCard(row)
  // Sub-types outside Dao to ShuJudge, both included, pass without a check.
  return row.subType >= ItemSubType.Dao && row.subType <= ItemSubType.ShuJudge ? checkEquip(row) : true
}

/** A role that was borrowed and is gone doesn't count: whatever is used for it would be lost. */
function usableRole(roleID: number): RoleInfo | undefined {
  const role = MVCMgr.roleProxy.getRoleInfo(roleID)
  return role?.canUse && role.hasRole ? role : undefined
}

/**
 * With a maxLevel of 20, a usable role of level 19 passes, while level 20 gets the offer to drop
 * the item. Without a usable role the dialog leads to the store page for the role's type. Both
 * dialogs return false at once, so the answer never resumes the use.
 */
function checkExpCard({ rid, itemTypeData: { exData } }: ItemInfo): boolean {
  const role = usableRole(exData?.roleID)
  if (role && role.level < role.typeData.maxLevel) return true
  const gotoPage = ROLE_PAGES[RoleConfig.inst.getTypeData(exData?.roleID)?.type ?? 0]
  if (role) askSure('该角色等级已达上限\n你确定要丢弃吗？', () => ItemHandler.instance.dropItem(rid))
  else askSure('你尚未永久获得该角色\n无法使用经验卡，是否前往获得？', () => ModuleMgr.openModule(UIDefine.Store, false, { gotoPage }))
  return false
}

/**
 * A card whose role has no row in the table passes, since there is nothing to check it against.
 */
function checkSkinCard({ exData }: ItemTypeData): boolean {
  const row = RoleConfig.inst.getTypeData(exData?.roleID, false)
  if (!row || usableRole(row.id)) return true
  showAlert(`你尚未获得[${GlobalValue.campName[row.type]}-${row.name}]\n无法使用此皮肤`)
  return false
}

/**
 * An item with a usable owner still goes on to the second test: equipment that isn't for humans
 * also needs a ghost.
 */
function checkEquip({ owner, subType }: ItemTypeData): boolean {
  if (owner && !usableRole(owner)) Toasts.show('你当前未拥有该角色，无法使用')
  else if (!isHumanEquip(subType) && !ownsGhost()) Toasts.show('你当前未拥有审判者角色，无法使用')
  else return true
  return false
}
