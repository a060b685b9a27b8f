/*
 * Lets the player pick an amount of one item, within a limit that depends on the item, and sends
 * it to the server. After an accepted request, a customization item also offers the details of
 * what it gave.
 */
import { ItemId, ItemSubType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { offerDetails } from '#models/itemUse/customizations'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { isAccepted } from '#net/reply'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { AmountWindow } from '#widgets/features/items/AmountWindow'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'

/** Uses several of an item at once. */
export class ItemUseWindow extends AmountWindow {
  protected maxAmountOf({ id, itemTypeData }: ItemInfo): number {
    const held = MVCMgr.itemProxy.getCanItemTotalAmount(id)
    if (id !== ItemId.PASS_CHECK_EXP_CARD) return held
    // No more cards than the pass can still take: with 1000 experience missing and 300 per card, 4
    // are enough. A card without a value counts as 1, which avoids a division by zero.
    return Math.min(held, Math.ceil(PassCheckModel.inst.maxLevelNeedExp / (itemTypeData.judgeArg?.exp || 1)))
  }

  protected override amountChanged(): void {
    this.addBtn.grayed = this.amount >= this.maxAmount
    this.subBtn.grayed = this.amount <= 1
  }

  @Click('closeBtn')
  onCloseButton(): void {
    this.closeWindow()
  }

  @Click('confirmBtn')
  onConfirm(): void {
    const { item } = this
    void this.closeAfter(`use ${item.rid}`, () => this.use(item))
  }

  private async use(item: ItemInfo): Promise<boolean> {
    if (!(await isAccepted(ItemHandler.instance.costItem(item.rid, this.amount)))) return false
    const { subType, name, customizeList } = item.itemTypeData
    // Only the first entry counts; other sub-types and empty lists offer nothing.
    const made = subType === ItemSubType.Customize ? customizeList?.[0] : undefined
    if (made) offerDetails(name, { type: made.customizeType, id: made.id })
    return true
  }
}
