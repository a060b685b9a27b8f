/*
 * Shows one reward of a box by name and item cell.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { itemBoxIn } from '#widgets/features/items/cells'

/** A reward that has come out of a box. Touches on it only show its tips. */
export class BonusCard extends MyFuiComponent {
  private labCardName!: FuiObject
  private itemIcon!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    // The card lies inside the box, whose click brings the next card. Without the stop, a touch
    // meant for the tips would bubble up and pop that card too.
    for (const type of [FuiEvents.TOUCH_BEGIN, FuiEvents.TOUCH_END, FuiEvents.CLICK]) this.on(type, (event: FuiEvent) => event.stopPropagation())
  }

  setItem(item: ItemInfo): void {
    this.labCardName.text = item.itemTypeData.name
    itemBoxIn(this.itemIcon).initView(item)
  }
}
