/** Puts item cells into holders, and fills them. */
import { UIDefine } from '#common/define/UIDefine'
import { CommUI } from '#framework/ui/CommUI'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { ItemBox } from '#widgets/cells/ItemBox'

/** Width and height of an `ItemBox`. */
const CELL_SIZE = 126

/** The number of cells that fill the list; `roundRows` decides whether a row that is only partly visible counts. */
export function cellsInView({ width, height }: FuiObject, roundRows: (rows: number) => number = Math.floor): number {
  return Math.floor(width / CELL_SIZE) * roundRows(height / CELL_SIZE)
}

/** A cell that fills the holder. It has no tips, because the screen around it shows the same. */
export function cellWithoutTips(holder: FuiComponent): ItemBaseBox {
  const cell = CommUI.itemBaseBox<ItemBaseBox>(holder)
  cell.isShowTips = false
  return cell
}

/** The cell in the holder, beside whatever its package draws there. A new one fills the holder, or has that `scale`. */
export function itemCellIn(holder: FuiComponent, scale?: number): ItemBaseBox {
  const own = holder.children.find((child) => child instanceof ItemBaseBox)
  if (own) return own
  const cell = CommUI.itemBaseBox<ItemBaseBox>(holder)
  if (scale !== undefined) cell.setScale(scale, scale)
  return cell
}

/** The same for a cell with marks, in its own size. */
export function itemBoxIn(holder: FuiComponent): ItemBox {
  const own = holder.children.find((child) => child instanceof ItemBox)
  return own ?? holder.addChild(FuiUtil.createExObject<ItemBox>(UIDefine.commui, 'ItemBox'))
}

/** A record like those of the bag, for an item that isn't in it. */
export function itemInfoOf(row: ItemTypeData, amount = 0): ItemInfo {
  return Object.assign(new ItemInfo(), { id: row.id, amount, itemTypeData: row })
}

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
