/*
 * Button that shows one item by its name, its cell and a page for its subtype. setData also keeps
 * the item in itemData, and showChosen switches the selection page independently of it.
 */
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { showItemCell } from '#widgets/features/items/cells'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export class GiftItem extends MyComponent(FuiButton) {
  itemData: ItemTypeData | undefined = undefined
  private labName!: FuiObject
  /**
   * Optional: without it setData still shows the name and skips the cell.
   */
  private box?: FuiComponent

  setData(item: ItemTypeData): void {
    this.itemData = item
    this.labName.text = item.name
    if (this.box) showItemCell(this.box, item.id)
    selectPageIfThere(this, 'subType', String(item.subType))
  }

  showChosen(isChosen: boolean): void {
    selectPage(this, 'sel', isChosen)
  }
}
