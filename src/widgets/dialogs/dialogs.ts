/*
 * Gathers the purchase, exchange and notice windows together with `buyRole` in one object, and
 * hands that object to `uiHooks` while the module loads.
 */
import { uiHooks } from '#framework/ui/uiHooks'
import { BuyMoreWindow } from '#widgets/dialogs/BuyMoreWindow'
import { BuyOneItemWindow } from '#widgets/dialogs/BuyOneItemWindow'
import { BuyOneWindow } from '#widgets/dialogs/BuyOneWindow'
import { BuyRoleWindow } from '#widgets/dialogs/BuyRoleWindow'
import { CommTextTipsWindow } from '#widgets/dialogs/CommTextTipsWindow'
import { CostTrainingTicketWindow } from '#widgets/dialogs/CostTrainingTicketWindow'
import { ExchItemWindow } from '#widgets/dialogs/ExchItemWindow'
import { FrameTimeoutWindow } from '#widgets/dialogs/FrameTimeoutWindow'
import { buyRole } from '#widgets/dialogs/rolePurchase'

/** The dialogs that `GameTextTipsMgr` opens. It belongs to a lower layer, which must not import them. */
export const dialogs = {
  BuyOneWindow,
  BuyMoreWindow,
  BuyOneItemWindow,
  BuyRoleWindow,
  ExchItemWindow,
  CostTrainingTicketWindow,
  CommTextTipsWindow,
  FrameTimeoutWindow,
  buyRole,
}

// Runs as a side effect of the import, so this module has to be loaded before anything looks a
// dialog up through `uiHooks`.
uiHooks.dialogs = dialogs
