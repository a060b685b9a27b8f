import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { Speaker } from '#models/vo/chat'
import type { ItemRecord } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'

/** What a role wears, as it is shown to others. Cards from the chat also say who has sent them. */
export interface EquipCard extends Partial<Speaker> {
  roleID: number
  roleLevel: number
  skinID: number
  equipsValue?: number
  /** By slot. */
  equipList: Record<number, string>
  equipInfoList: Record<number, ItemRecord | undefined>
}

export function cardOfRole({ id, level, useSkinID, equipsValue, equipList }: RoleInfo): EquipCard {
  const recordOf = (rid: string): ItemRecord | undefined => {
    const item = MVCMgr.itemProxy.getItemInfoByRid(rid)
    return item && { rid, id: item.id, amount: item.amount, misc: item.misc }
  }
  const equipInfoList = Object.fromEntries(Object.entries(equipList).map(([pos, rid]) => [pos, recordOf(rid)]))
  return { userID: GlobalValue.userInfo.userID, roleID: Number(id), roleLevel: level, skinID: useSkinID, equipsValue, equipList, equipInfoList }
}
