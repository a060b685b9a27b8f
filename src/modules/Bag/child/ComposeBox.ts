import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiButton } from '#platform/ui/FuiButton'
import { itemBoxIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** One of the three places for the items that are composed. */
export class ComposeBox extends FuiButton {
  initView(item: ItemInfo | undefined): void {
    selectPage(this, 'state', !!item)
    if (!item) return
    const box = itemBoxIn(this.getChild('itemContainer'))
    box.initView(item)
    box.setNum(1)
  }
}
