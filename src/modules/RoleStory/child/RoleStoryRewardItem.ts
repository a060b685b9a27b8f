import { CommUI } from '#framework/ui/CommUI'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

export class RoleStoryRewardItem extends FuiComponent {
  private _cell: ItemBaseBox | null = null

  setItemData(item: ItemInfo): void {
    this._cell ??= CommUI.itemBaseBox<ItemBaseBox>(this.getChild<FuiComponent>('box'))
    this._cell.initView(item)
    this._cell.setForever()
    this._cell.setNum(item.amount)
  }
}
