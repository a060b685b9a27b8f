import type { CallBackVo } from '#common/CallBackVo'
import { BundleDefine, MoneyType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Tagged } from '#platform/ui/text/Tagged'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { CountedPurchaseWindow } from '#widgets/dialogs/CountedPurchaseWindow'
import { itemCellIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

const MAX_EXCHANGES = 99

/** Exchanges items for other items. At least one exchange can always be chosen; the caller has to check whether the player can pay it. */
export class ExchItemWindow extends CountedPurchaseWindow {
  constructor() {
    super('ExchItemWindow')
  }

  /** `amount` and `cost` are those of one exchange; `limit` 0: none. */
  setData(itemId: number, paidItemId: number, amount: number, cost: number, limit: number, isBatch: boolean, callback: CallBackVo | null): void {
    const row = ItemConfig.inst.getTypeData(itemId)
    const paidWith = ItemConfig.inst.getTypeData(paidItemId)
    const cell = itemCellIn(this.part('itemIcon'), 1)
    this.callback = callback
    this.write({ nameTxt: row?.name, descCom: Tagged.of(row?.desc) })
    cell.initView(row)
    cell.setNum(amount)
    selectPage(this.body, 'ctrlType', MoneyType.money)
    if (paidWith) this.loaderIn('exchIcon').loadBundle(BundleDefine.ITEM_ICON, paidWith.icon)
    const affordable = cost > 0 ? Math.max(1, Math.floor(MVCMgr.itemProxy.getCanItemTotalAmount(paidItemId) / cost)) : Infinity
    selectPage(this.body, 'isBatch', isBatch && affordable > 1)
    this.offer(cost, Math.min(affordable, limit || MAX_EXCHANGES), (sum) => this.write({ numTxt: sum }))
  }
}
