import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'

/** A picture of an item, whose tips are shown while it is touched. */
export class Activity8ItemCom extends MyFuiComponent {
  itemTypeData: ItemTypeData | null = null

  override onConstruct(): void {
    super.onConstruct()
    const tips = ItemTipsMgr.getInstance()
    this.on(FuiEvents.TOUCH_BEGIN, () => tips.showItemTips(this))
    for (const end of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL]) this.on(end, () => tips.hideItemTips())
  }
}
