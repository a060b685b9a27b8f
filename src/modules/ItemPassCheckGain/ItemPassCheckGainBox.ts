/*
 * Draws one reward of the pass with its amount and name, at once or after a delay that grows with
 * its position.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { itemCellIn } from '#widgets/features/items/cells'

const FIRST_DELAY_MS = 600
const DELAY_STEP_MS = 125

/** A reward with its name. */
export class ItemPassCheckGainBox extends MyFuiComponent {
  private uiCom!: FuiComponent
  private txtName!: FuiObject

  /** Rewards that are `animated` appear one after another. */
  initView(reward: ItemInfo, index: number, animated: boolean): void {
    const cell = itemCellIn(this.uiCom.getChild('box'))
    cell.initView(reward)
    cell.setNum(reward.amount)
    this.txtName.text = reward.itemTypeData.name
    // A virtual list reuses its cards. A timer left from the previous reward would play the
    // animation on the new one.
    this.unScheduleAll()
    this.alpha = animated ? 0 : 1
    // The card at index 2 appears after 600 + 125 × 2 = 850 ms.
    if (animated) this.scheduleOnce(() => this.appear(), FIRST_DELAY_MS + DELAY_STEP_MS * index)
  }

  private appear(): void {
    this.alpha = 1
    this.getTransition('t0').play()
  }
}
