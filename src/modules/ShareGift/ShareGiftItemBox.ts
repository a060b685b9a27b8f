import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { showPicture } from '#widgets/pictures/showPicture'

/** The pictures are drawn for cells of 110 units. */
const PICTURE_SCALE = 86 / 110

export interface Reward {
  /** Of an item. */
  id: number
  amount: number
}

/** A smaller cell, with the amount after an "X". */
export class ShareGiftItemBox extends ItemBaseBox {
  private iconContainer!: FuiComponent
  private txtNum!: FuiObject

  setData({ id, amount }: Reward): void {
    this.initView(ItemConfig.inst.getTypeData(id))
    showPicture(this.iconContainer, BundleDefine.ITEM_ICON, id).setImageScale(PICTURE_SCALE)
    this.txtNum.text = `X${amount}`
    this.txtNum.visible = amount > 1
  }
}
