/*
 * Draws one prop with its name and a selected state that the box keeps as a page of "state".
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { itemBoxIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** A prop with its name. */
export class ItemSelectBox extends MyFuiComponent {
  private nameTxt!: FuiObject
  private itemContainer!: FuiComponent

  initView(item: ItemInfo): void {
    this.nameTxt.text = item.itemTypeData.name
    itemBoxIn(this.itemContainer).initView(item)
    // A box that is filled again must not keep the mark of its previous prop.
    this.setSelected(false)
  }

  setSelected(on: number | boolean): void {
    selectPage(this, 'state', on)
  }

  /**
   * Only turns the mark on. Nothing here clears the other boxes; their owner has to call
   * setSelected for them.
   */
  onClickObj(): void {
    this.setSelected(true)
  }
}
