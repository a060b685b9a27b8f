/*
 * Draws one cell of the material list: an item box with a quality page and an experience bar, or
 * an empty place that can't be tapped. The inner box holds the item, and the bar reads it from
 * there.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { EquipModel } from '#models/EquipModel'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { setExpBar } from '#modules/ItemUpdate/expBar'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { itemBoxIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** A material, with a bar for its own experience. */
export class ItemUpdateBox extends MyFuiComponent {
  private itemContainer!: FuiComponent
  private expBar!: FuiProgressBar
  declare private box: ItemBox

  override onConstruct(): void {
    super.onConstruct()
    this.box = itemBoxIn(this.itemContainer)
  }

  get itemInfo(): ItemInfo | null {
    return this.box.itemInfo
  }

  initView(item?: ItemInfo): void {
    selectPage(this, 'quality', item?.itemTypeData.quality ?? 0)
    this.box.initView(item, 1)
    this.box.setEquipUseState(EquipModel.inst.getEquippedRidList())
    this.touchable = !!item
    // Has to come after `box.initView`, because `setExp` asks the inner box for its item.
    this.setExp()
  }

  setExp(): void {
    this.expBar.visible = !!this.itemInfo
    if (this.itemInfo) setExpBar(this.expBar, this.itemInfo)
  }

  setSelected(on: boolean): void {
    this.box.setSelected(on)
  }

  /**
   * A tap only sets the mark; removing it takes a call of `setSelected(false)`.
   */
  onClickObj(): void {
    this.setSelected(true)
  }
}
