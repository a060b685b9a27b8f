import { ItemId } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPage } from '#widgets/selectPage'

const CURRENCIES = [ItemId.MONEY, ItemId.SMONEY, ItemId.EMONEY]

/** An item of a day's gift. */
export class BonusItem extends MyFuiComponent {
  private itemIcon!: FuiList
  private labName!: FuiObject
  private labDesc!: FuiObject

  setData(item: ItemInfo, days: number, isFirst: boolean): void {
    const { name } = item.itemTypeData
    new RewardRow(this.itemIcon).show([item])
    this.labName.text = name
    this.labDesc.text = CURRENCIES.includes(item.id) ? `每日领取${item.amount}${name}，可领${days}天` : item.desc
    selectPage(this, 'bar', !isFirst)
  }
}
