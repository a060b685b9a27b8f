import { CommUI } from '#framework/ui/CommUI'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { selectPage } from '#widgets/selectPage'

export interface GrowthTask extends Task {
  /** A role or a skin, which stands apart from the other rewards. */
  special?: ItemInfo
  /** The tutorial points at it. */
  needGuide: boolean
}

export class Activity3TaskListItem extends TaskRow {
  needGuide = false
  private specRewardCom!: FuiComponent
  private special: ItemBaseBox | undefined = undefined

  override show(task: GrowthTask): void {
    super.show(task)
    this.needGuide = task.needGuide
    selectPage(this, 'specReward', !!task.special)
    if (!task.special) return
    this.special ??= CommUI.itemBaseBox<ItemBaseBox>(this.specRewardCom)
    this.special.initView(task.special)
  }
}
