import type { FuiEvent } from '#platform/ui/FuiEvent'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

/** Something that the pack holds. The package draws it, and gives it the item's id, whose tips are shown while it is pressed. */
export class GoodsCell extends ItemBaseBox {
  override onItemDown(event: FuiEvent): void {
    this.itemTypeData ??= ItemConfig.inst.getTypeData(Number(this.customData)) ?? null
    super.onItemDown(event)
  }
}
