import { ItemId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { BoxInfo } from '#models/vo/userRecords'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'

/** What it costs to open a box now: tickets, of which `owned` are there, and for those that are missing a `price` in star coins. */
export function openingCosts(box: Pick<BoxInfo, 'id' | 'time'>): { owned: number; needed: number; price: number } {
  const owned = MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.BOX_TICKET)
  const needed = BoxConfig.getUnlockTicket(box)
  const saved = owned * (ItemConfig.inst.getTypeData(ItemId.BOX_TICKET)?.reduceTime ?? 0)
  return { owned, needed, price: owned >= needed ? 0 : BoxConfig.getUnlockSmoney(box, saved) }
}
