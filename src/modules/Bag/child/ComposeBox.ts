import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { turnTo } from '#widgets/turnTo'

/** One of the three places for the items that are composed. */
export class ComposeBox extends FuiButton {
  initView(item: ItemInfo | undefined): void {
    turnTo(this, 'state', item ? 'filled' : 'empty')
    if (!item) return
    const box = this.getChild<FuiComponent>('itemContainer').getChild<ItemBox>('box')
    box.initView(item)
    box.setNum(1)
  }
}
