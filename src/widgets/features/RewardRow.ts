import { UIDefine } from '#common/define/UIDefine'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { ItemBox } from '#widgets/cells/ItemBox'
import { fillReward, itemCellIn } from '#widgets/features/items/cells'
import { selectPageIfThere } from '#widgets/selectPage'

/** Item cells in a list. Its rows are common item cells, places for them, or `rewardCell` of the content kit, which is drawn for small ones. */
export class RewardRow {
  private items: readonly ItemInfo[] = []
  private isClaimed = false
  /** The rows' controller that marks them as claimed, if the package has one. */
  markedBy = 'claimed'
  /** Whether the cells also tell what is given for ever. */
  tellsForever = false

  /** `scale`: of common item cells; `size`: the room that each takes in the list, if not its own. */
  constructor(
    private readonly list: FuiList,
    private readonly scale = 1,
    private readonly size?: number,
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
      if (this.size) row.setSize(this.size, this.size)
      row.initView(item)
      row.setNum(item.amount)
      return
    }
    const holder = row.findChild<FuiComponent>('box') ?? row
    const cell = itemCellIn(holder, holder.width === 0 ? this.scale : undefined)
    fillReward(row, cell, item, !this.isClaimed)
    if (this.tellsForever) cell.setForever(item.foreverLight)
    selectPageIfThere(row, this.markedBy, this.isClaimed)
  }
}
