import { CommUI } from '#framework/ui/CommUI'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { selectPage } from '#widgets/selectPage'

/** Item cells in a list whose rows are `rewardCell` of the content kit. */
export class RewardRow {
  private items: readonly ItemInfo[] = []
  private isClaimed = false

  constructor(private readonly list: FuiList) {
    list.itemRenderer = (index, row) => this.render(row as FuiComponent, this.items[index])
  }

  /** Claimed ones are dark and ticked. */
  show(items: readonly ItemInfo[], isClaimed = false): void {
    this.items = items
    this.isClaimed = isClaimed
    this.list.numItems = items.length
  }

  private render(row: FuiComponent, item: ItemInfo): void {
    const holder = row.getChild<FuiComponent>('box')
    const cell = holder.getChildAt<ItemBaseBox>(0) ?? CommUI.itemBaseBox<ItemBaseBox>(holder)
    cell.initView(item)
    cell.setDay()
    row.getChild('amount').text = item.amount > 1 && !this.isClaimed ? item.amount : ''
    selectPage(row, 'claimed', this.isClaimed)
  }
}
