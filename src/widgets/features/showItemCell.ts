import { CommUI } from '#framework/ui/CommUI'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

/** An item of the table in the one cell that the holder keeps. `changes`: columns that this cell shows otherwise. */
export function showItemCell(holder: FuiComponent, itemId: number, changes?: Partial<ItemTypeData>): ItemBaseBox {
  const cell = holder.getChildAt<ItemBaseBox>(0) ?? CommUI.itemBaseBox<ItemBaseBox>(holder)
  const row = ItemConfig.inst.getTypeData(itemId)
  cell.initView(row && changes ? Object.assign(Object.create(row), changes) : row)
  return cell
}
