/*
 * Fills one cell of a bag's contents: the name, the item box and the page of 'ctrlType' that a
 * subclass picks through campOf.
 */
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { itemCellIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** Something that a bag may hold. */
export abstract class DropCell extends FuiComponent {
  protected cell!: ItemBaseBox

  /** A `RoleType`, or 0 for neither. */
  protected abstract campOf(item: ItemTypeData): number

  /**
   * The item box is found here and setData relies on it, so an override must call this before it
   * touches the box.
   */
  override onConstruct(): void {
    super.onConstruct()
    this.cell = itemCellIn(this.getChild('itemContainer'))
  }

  setData(item: ItemTypeData): void {
    this.getChild('txtName').text = item.name
    this.cell.initView(item)
    selectPage(this, 'ctrlType', this.campOf(item))
  }
}
