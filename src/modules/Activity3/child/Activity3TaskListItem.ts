import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { itemCellIn } from '#widgets/features/items/cells'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { selectPage } from '#widgets/selectPage'

export interface GrowthTask extends Task {
  /** A role or a skin, which stands apart from the other rewards. */
  special?: ItemInfo
  /** The page that shows it; 0 for none. */
  specialPage: number
  /** The tutorial points at it. */
  needGuide: boolean
}

export class Activity3TaskListItem extends TaskRow {
  needGuide = false
  private specRewardCom!: FuiComponent
  /** In packages that have no pictures of special rewards. */
  private specRewardBox?: FuiComponent
  private special: ItemBaseBox | undefined = undefined

  override show(task: GrowthTask): void {
    super.show(task)
    this.needGuide = task.needGuide
    selectPage(this, 'specReward', task.specialPage)
    if (this.special) this.special.visible = !!task.special
    if (!task.special) return
    this.special ??= itemCellIn(this.specRewardBox ?? this.specRewardCom)
    this.special.initView(task.special)
    // Over a picture it only takes the touches that show its tips.
    this.special.alpha = this.specRewardBox ? 1 : 0
  }
}
