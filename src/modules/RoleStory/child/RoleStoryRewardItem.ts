import { CommUI } from '#framework/ui/CommUI'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

export class RoleStoryRewardItem extends FuiComponent {
  private cell: ItemBaseBox | null = null

  setItemData(item: ItemInfo): void {
    this.cell ??= CommUI.itemBaseBox<ItemBaseBox>(this.getChild<FuiComponent>('box'))
    this.cell.initView(item)
    this.cell.setForever()
    this.cell.setNum(item.amount)
  }
}
