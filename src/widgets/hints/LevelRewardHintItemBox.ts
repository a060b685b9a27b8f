import type { ItemInfo } from '#models/vo/ItemInfo'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

/** A reward inside a hint: it shows its amount, and no tips. */
export class LevelRewardHintItemBox extends ItemBaseBox {
  override isShowTips = false

  setData(item?: ItemInfo | null): void {
    if (!item) return
    this.initView(item)
    const txtNum = this.getChild('txtNum')
    txtNum.text = item.amount
    txtNum.visible = item.amount > 1
  }
}
