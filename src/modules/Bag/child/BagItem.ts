import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBox } from '#widgets/cells/ItemBox'

/** A cell of the bag. It has no tips, because the sheet beside the list tells the same. */
export class BagItem extends FuiComponent {
  private get _box(): ItemBox {
    return this.getChild('box')
  }

  get itemInfo(): ItemInfo | null {
    return this._box.itemInfo
  }

  initView(item: ItemInfo | undefined): void {
    this._box.initView(item)
    this._box.setShowTips(false)
  }

  setSelected(on: boolean): void {
    this._box.setSelected(on)
  }

  setEquipUseState(worn: readonly string[]): void {
    this._box.setEquipUseState(worn)
  }
}
