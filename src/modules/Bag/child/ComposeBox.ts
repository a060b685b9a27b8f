import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { selectPage } from '#widgets/selectPage'

/** One of the three places for the items that are composed. */
export class ComposeBox extends FuiButton {
  initView(item: ItemInfo | undefined): void {
    selectPage(this, 'state', item ? 'filled' : 'empty')
    if (!item) return
    const box = this.getChild<FuiComponent>('itemContainer').getChild<ItemBox>('box')
    box.initView(item)
    box.setNum(1)
  }
}
