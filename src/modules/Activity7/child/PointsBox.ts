/*
 * Draws one box of the points bar and keeps its state. `init` comes first and once: it stores the
 * table row, fills in the texts and the bubble, and adds the touch listeners. After that `show`
 * works out the state from the points, and the setter of `stateIndex` brings the picture in line
 * with it.
 */
import { TaskState } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { TaskDailyTypeData } from '#tables/readers/TaskDailyConfig'
import { TaskDailyConfig } from '#tables/readers/TaskDailyConfig'
import { stateOfTask } from '#tables/taskStates'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import { itemBoxIn, itemInfoOf } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

const BUBBLE_SCALE = 0.4

/** A box that opens with the day's activity points. Until then a touch shows what it holds. */
export class PointsBox extends MyFuiComponent {
  row!: TaskDailyTypeData
  /** Read by the item's tips. */
  itemTypeData: ItemTypeData | null = null
  private btnBox!: FuiObject
  /** The points that it needs, in packages that haven't drawn them. */
  private txtNeed?: FuiObject
  private comBubble!: FuiObject
  private comBubIcon!: FuiComponent
  private _stateIndex = TaskState.IN_PROGRESS

  get stateIndex(): TaskState {
    return this._stateIndex
  }

  /**
   * The page and the bubble follow the state here, so changes have to go through this setter and
   * not to `_stateIndex`. It reads `row`, which `init` must have set.
   */
  set stateIndex(state: TaskState) {
    this._stateIndex = state
    selectPage(this, 'state', state)
    this.comBubble.visible = !!this.row.bubbleId && state !== TaskState.RECEIVED_REWARD
  }

  init(row: TaskDailyTypeData, touched: () => void): void {
    this.row = row
    this.itemTypeData = ItemConfig.inst.getTypeData(row.tipsID)
    if (this.txtNeed) this.txtNeed.text = row.num
    if (row.bubbleId) this.fillBubble(row.bubbleId)
    const tips = ItemTipsMgr.getInstance()
    this.btnBox.on(FuiEvents.TOUCH_BEGIN, () => {
      // The tips are for a box that is still closed, but `touched` is called in every state; the
      // owner decides what the touch means.
      if (this.stateIndex === TaskState.IN_PROGRESS) tips.showItemTips(this)
      touched()
    })
    // A touch can also end by being cancelled. Without that event the tips would stay open.
    for (const end of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL]) this.btnBox.on(end, () => tips.hideItemTips())
  }

  private fillBubble(itemId: number): void {
    const item = ItemConfig.inst.getTypeData(itemId)
    if (!item) return
    const cell = itemBoxIn(this.comBubIcon)
    cell.setScale(BUBBLE_SCALE, BUBBLE_SCALE)
    cell.initView(itemInfoOf(item, 1))
    cell.showBg(false)
  }

  show(points: number): void {
    // Reaching the number exactly is enough: 40 points open a box that needs 40.
    this.stateIndex = stateOfTask(TaskDailyConfig.inst.isClaimed(this.row.taskID), points >= this.row.num)
  }
}
