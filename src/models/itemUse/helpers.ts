/** Functions shared by the files that use items. */
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { isAccepted } from '#net/reply'
import { ItemHandler } from '#session/handlers/ItemHandler'

export type Use = (item: ItemInfo) => unknown

/** How `sendCostItem` reports success. */
export enum SuccessMessage {
  TOAST = 1,
  ALERT,
}

/** true when the server has taken them. */
export function consume(item: ItemInfo, amount = 1): Promise<boolean> {
  return isAccepted(ItemHandler.instance.costItem(item.rid, amount))
}

export async function sendCostItem(item: ItemInfo, text = '', mode = SuccessMessage.TOAST): Promise<void> {
  if (!(await consume(item)) || !text) return
  if (mode === SuccessMessage.TOAST) Toasts.show(text)
  else showAlert(text)
}

/** true: the player is asked how many to use. */
export function isBatch(item: ItemInfo): boolean {
  return !!item.itemTypeData.isBatch && item.amount > 1
}
