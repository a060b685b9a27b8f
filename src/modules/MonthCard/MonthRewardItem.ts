import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { itemCellIn } from '#widgets/features/items/cells'

const CELL_SCALE = 0.55

/** Something that a card gives each day. */
export class MonthRewardItem extends FuiComponent {
  setRewardItemData(reward: ItemInfo): void {
    itemCellIn(this.getChild('itemBox'), CELL_SCALE).initView(reward)
    this.getChild('txtCount').text = reward.amount > 1 ? reward.amount : ''
    const name = this.findChild('txtName')
    if (name) name.text = reward.itemTypeData.name
  }
}
