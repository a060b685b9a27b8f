import { TaskState } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { CommUI } from '#framework/ui/CommUI'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { TaskDailyTypeData } from '#tables/readers/TaskDailyConfig'
import { TaskDailyConfig } from '#tables/readers/TaskDailyConfig'
import { stateOfTask } from '#tables/taskStates'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import { selectPage } from '#widgets/selectPage'

/** A box that opens with the day's activity points. Until then a touch shows what it holds. */
export class PointsBox extends MyFuiComponent {
  row!: TaskDailyTypeData
  stateIndex = TaskState.IN_PROGRESS
  /** Read by the item's tips. */
  itemTypeData: ItemTypeData | null = null
  private btnBox!: FuiObject
  private txtNeed!: FuiObject
  private comBubble!: FuiObject
  private comBubIcon!: FuiComponent

  init(row: TaskDailyTypeData, touched: () => void): void {
    this.row = row
    this.itemTypeData = ItemConfig.inst.getTypeData(row.tipsID)
    this.txtNeed.text = row.num
    if (row.bubbleId) CommUI.itemBaseBox<ItemBaseBox>(this.comBubIcon).initView(ItemConfig.inst.getTypeData(row.bubbleId))
    const tips = ItemTipsMgr.getInstance()
    this.btnBox.on(FuiEvents.TOUCH_BEGIN, () => {
      if (this.stateIndex === TaskState.IN_PROGRESS) tips.showItemTips(this)
      touched()
    })
    for (const end of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL]) this.btnBox.on(end, () => tips.hideItemTips())
  }

  show(points: number): void {
    this.stateIndex = stateOfTask(TaskDailyConfig.inst.isClaimed(this.row.taskID), points >= this.row.num)
    selectPage(this, 'state', this.stateIndex)
    this.comBubble.visible = !!this.row.bubbleId && this.stateIndex !== TaskState.RECEIVED_REWARD
  }
}
