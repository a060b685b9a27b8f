import { UIDefine } from '#common/define/UIDefine'
import { CommUI } from '#framework/ui/CommUI'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { ItemBox } from '#widgets/cells/ItemBox'
import { selectPage } from '#widgets/selectPage'

/** Item cells in a list. Its rows are common item cells, or `rewardCell` of the content kit, which is drawn for small ones. */
export class RewardRow {
  private items: readonly ItemInfo[] = []
  private isClaimed = false

  /** `scale`: of common item cells. */
  constructor(
    private readonly list: FuiList,
    private readonly scale = 1,
  ) {
    list.defaultItem ||= FuiPackage.itemUrl(UIDefine.commui, 'ItemBox')
    list.itemRenderer = (index, row) => this.render(row as FuiComponent, this.items[index])
  }

  /** Claimed ones are dark and ticked. */
  show(items: readonly ItemInfo[], isClaimed = false): void {
    this.items = items
    this.isClaimed = isClaimed
    this.list.numItems = items.length
  }

  private render(row: FuiComponent, item: ItemInfo): void {
    if (row instanceof ItemBox || row instanceof ItemBaseBox) {
      row.setScale(this.scale, this.scale)
      row.initView(item)
      row.setNum(item.amount)
      return
    }
    const holder = row.getChild<FuiComponent>('box')
    const cell = holder.getChildAt<ItemBaseBox>(0) ?? CommUI.itemBaseBox<ItemBaseBox>(holder)
    cell.initView(item)
    cell.setDay()
    row.getChild('amount').text = item.amount > 1 && !this.isClaimed ? item.amount : ''
    selectPage(row, 'claimed', this.isClaimed)
  }
}
