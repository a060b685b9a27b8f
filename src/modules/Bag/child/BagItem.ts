import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBox } from '#widgets/cells/ItemBox'

/** A cell of the bag. It has no tips, because the sheet beside the list tells the same. */
export class BagItem extends FuiComponent {
  private get box(): ItemBox {
    return this.getChild('box')
  }

  get itemInfo(): ItemInfo | null {
    return this.box.itemInfo
  }

  initView(item: ItemInfo | undefined): void {
    this.box.initView(item)
    this.box.setShowTips(false)
  }

  setSelected(on: boolean): void {
    this.box.setSelected(on)
  }

  setEquipUseState(worn: readonly string[]): void {
    this.box.setEquipUseState(worn)
  }
}
