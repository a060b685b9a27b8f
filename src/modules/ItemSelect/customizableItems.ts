import { CustomizeType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ItemFxTypeData } from '#tables/readers/ItemFxConfig'
import { ItemFxConfig } from '#tables/readers/ItemFxConfig'
import { itemInfoOf } from '#widgets/features/items/cells'

/** The props whose look can be chosen. A prop is marked as new if the player can make a new look for it. */
export function customizableItems(): ItemInfo[] {
  return ItemConfig.inst.customizeItems.map((row) => Object.assign(itemInfoOf(row), { isNew: ItemFxConfig.inst.getByItemSubId(row.id).some(isObtainable) }))
}

function isObtainable(row: ItemFxTypeData): boolean {
  const isOwned = row.default || GlobalValue.userInfo.haveCustomize?.[CustomizeType.itemFx]?.[row.id]
  return !isOwned && MVCMgr.itemProxy.canMakeCustomize(row)
}
