/*
 * Fills one cell of a pack with the item's icon, amount and name. An amount of 1 is left blank.
 */
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { itemCellIn } from '#widgets/features/items/cells'

const CELL_SCALE = 0.63

/** Something that a pack holds. */
export class AdvancedGiftItemBox extends FuiComponent {
  setData(reward: ItemInfo): void {
    itemCellIn(this.getChild('box'), CELL_SCALE).initView(reward)
    this.getChild('txtAmount').text = reward.amount > 1 ? reward.amount : ''
    // The name is optional: a component without txtName is shown without it, while box and
    // txtAmount are expected to exist.
    const name = this.findChild('txtName')
    if (name) name.text = reward.itemTypeData.name
  }
}
