/*
 * Sells part or all of a stack; the base class handles the amount and this class sets its limit
 * and shows the price.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { isStillPaying } from '#models/wallet'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { AmountWindow } from '#widgets/features/items/AmountWindow'

/** Sells an item of the bag. The player chooses how many. */
export class ItemSellWindow extends AmountWindow {
  private txtSellPrice!: FuiObject

  protected maxAmountOf({ amount }: ItemInfo): number {
    return amount
  }

  protected override amountChanged(): void {
    // With a price of 30 and an amount of 4 it shows 120. An item without a price in money shows
    // 0.
    this.txtSellPrice.text = (this.item.itemTypeData.sellPrice?.money ?? 0) * this.amount
  }

  @Click('confirmBtn')
  onConfirm(): void {
    if (isStillPaying()) return
    ItemHandler.instance.sellItem(this.item.rid, this.amount)
    // Doesn't wait for the answer to the sale.
    ModuleMgr.closeModule(UIDefine.ItemSell)
  }
}
