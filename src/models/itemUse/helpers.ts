/** Functions shared by the files that use items. */
import { AlertBtnType } from '#common/define/Enums'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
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

export function showAlert(text: string, buttons = AlertBtnType.SURE): void {
  GameTextTipsMgr.getInstance().createAlert(text, buttons)
}

/** true when the server has taken them. */
export function consume(item: ItemInfo, amount = 1): Promise<boolean> {
  return isAccepted(ItemHandler.instance.costItem(item.rid, amount))
}

export async function sendCostItem(item: ItemInfo, text = '', mode = SuccessMessage.TOAST, buttons?: AlertBtnType): Promise<void> {
  if (!(await consume(item)) || !text) return
  if (mode === SuccessMessage.TOAST) Toasts.show(text)
  else showAlert(text, buttons)
}

/** true: the player is asked how many to use. */
export function isBatch(item: ItemInfo): boolean {
  return !!item.itemTypeData.isBatch && item.amount > 1
}
