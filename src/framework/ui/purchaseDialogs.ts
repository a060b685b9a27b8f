/**
 * Questions before something is spent. The callback gets the pressed button and what the player has chosen; the caller
 * sends the request.
 */
import type { CallBackVo } from '#common/CallBackVo'
import type { AlertBtnType } from '#common/define/Enums'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { trackDialog } from '#framework/ui/alerts'
import { loadedDialogs } from '#framework/ui/uiHooks'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import type { BuyOneItemWindow } from '#widgets/dialogs/BuyOneItemWindow'
import type { BuyRoleWindow, LogIds } from '#widgets/dialogs/BuyRoleWindow'
import type { ExchItemWindow } from '#widgets/dialogs/ExchItemWindow'
import type { Currency, Goods } from '#widgets/dialogs/PurchaseWindow'

/** With a `count` above 1 the player can choose an amount up to it. Without `iconName` the goods' own picture is shown. */
export function createBuyWindow(
  price: number,
  currency: Currency,
  goods: Goods,
  callback: CallBackVo | null,
  count = 1,
  iconName?: string,
  bundleName?: string,
): void {
  const { BuyOneWindow, BuyMoreWindow } = loadedDialogs()
  if (count > 1) open(new BuyMoreWindow()).setData(price, currency, goods, callback, count, iconName, bundleName)
  else open(new BuyOneWindow()).setData(price, currency, goods, callback, iconName, bundleName)
}

export function createBuyItemWindow(...data: Parameters<BuyOneItemWindow['setData']>): void {
  const { BuyOneItemWindow } = loadedDialogs()
  open(new BuyOneItemWindow()).setData(...data)
}

export function createBuyRoleWindow(...data: Parameters<BuyRoleWindow['setData']>): void {
  const { BuyRoleWindow } = loadedDialogs()
  open(new BuyRoleWindow()).setData(...data)
}

/**
 * The whole purchase of a role or skin: the choice of coupons, this question and the request. `mayPay` is asked when the player has confirmed: the offer may
 * have ended while he thought about it.
 */
export function openBuyRoleWin(
  goods?: ShopTypeData | null,
  skin?: RoleSkinTypeData | null,
  logIds?: LogIds | null,
  closed?: ((button: AlertBtnType) => void) | null,
  mayPay?: () => boolean,
): void {
  if (goods && skin) loadedDialogs().buyRole(goods, skin, logIds, closed, mayPay)
}

/** `amount` and `cost` are those of one exchange. `limit` 0: there is none. */
export function createExchWindow(
  itemId: number,
  paidItemId: number,
  amount = 0,
  cost = 0,
  limit = 0,
  isBatch = false,
  callback: CallBackVo | null = null,
): ExchItemWindow {
  const { ExchItemWindow } = loadedDialogs()
  const dialog = open(new ExchItemWindow())
  dialog.setData(itemId, paidItemId, amount, cost, limit, isBatch, callback)
  return dialog
}

export function createCostTrainingTicketWindow(tickets: string, roleNames: readonly string[], answered: (starts: boolean) => void): BaseWindow {
  const { CostTrainingTicketWindow } = loadedDialogs()
  const dialog = open(new CostTrainingTicketWindow())
  dialog.setData(tickets, roleNames, answered)
  return dialog
}

function open<Dialog extends BaseWindow>(dialog: Dialog): Dialog {
  dialog.show()
  trackDialog(dialog)
  return dialog
}
