import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { itemBoxIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** A cell of the bag. It has no tips, because the sheet beside the list shows the same. */
export class BagItem extends FuiComponent {
  declare private box: ItemBox

  override onConstruct(): void {
    super.onConstruct()
    this.box = itemBoxIn(this)
  }

  get itemInfo(): ItemInfo | null {
    return this.box.itemInfo
  }

  initView(item: ItemInfo | undefined): void {
    this.box.initView(item)
    this.box.setShowTips(false)
    const label = this.findChild('txtAmount')
    if (!label) return
    // Our package writes the amount itself, larger and on a ground of its own.
    this.box.setNum(0)
    const amount = item?.amount ?? 0
    label.text = amount
    selectPage(this, 'several', amount > 1)
  }

  setSelected(on: boolean): void {
    this.box.setSelected(on)
  }

  onClickObj(): void {
    this.box.onClickObj()
  }

  setEquipUseState(worn: readonly string[]): void {
    this.box.setEquipUseState(worn)
  }
}
