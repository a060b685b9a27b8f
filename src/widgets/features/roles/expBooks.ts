/** Books and cards that give a role experience. */
import { ItemId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { listOf } from '#tables/listOf'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'

/** Cards that any role can use, those with the most experience first. */
const GENERAL_CARDS: readonly number[] = [ItemId.EXP_CARD3, ItemId.EXP_CARD2, ItemId.EXP_CARD]

/** Of what the player has: the role's own book with the least experience, else the general card with the most. */
export function expBookFor(role: RoleTypeData): ItemTypeData | null {
  const held = (ids: readonly number[]) => ids.flatMap((id) => MVCMgr.itemProxy.getFirstItemByItemId(id)?.itemTypeData ?? [])
  return held(listOf(role.expItemIds)).sort((a, b) => a.quality - b.quality)[0] ?? held(GENERAL_CARDS)[0] ?? null
}

/** Of a general card the player chooses the number; of a role's own book he uses one. */
export function useExpBook({ id }: ItemTypeData, roleID: number): void {
  const stack = MVCMgr.itemProxy.getFirstItemByItemId(id)
  if (!stack) return
  if (GENERAL_CARDS.includes(id)) ModuleMgr.openModule(UIDefine.ExpCard, false, { roleID })
  else void ItemHandler.instance.costItem(stack.rid, 1)
}
