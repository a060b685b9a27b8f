import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { itemCellIn } from '#widgets/features/items/cells'

/** Shows an item of the table in the holder's only cell. `changes`: columns with other values than in the table. */
export function showItemCell(holder: FuiComponent, itemId: number, changes?: Partial<ItemTypeData>): ItemBaseBox {
  const cell = itemCellIn(holder)
  const row = ItemConfig.inst.getTypeData(itemId)
  cell.initView(row && changes ? Object.assign(Object.create(row), changes) : row)
  return cell
}

/** Shows a reward in the cell at the row's child `place`. */
export function showReward(row: FuiComponent, place: string, item: ItemInfo): ItemBaseBox {
  const cell = itemCellIn(row.getChild(place))
  fillReward(row, cell, item)
  return cell
}

/** The amount is written into the row's "amount", if it has that, because a small cell's own number can't be read. */
export function fillReward(row: FuiComponent, cell: ItemBaseBox, item: ItemInfo, showsAmount = true): void {
  const amount = row.findChild('amount')
  cell.initView(item)
  cell.setDay()
  if (amount) amount.text = item.amount > 1 && showsAmount ? item.amount : ''
  else cell.setNum(item.amount)
}
