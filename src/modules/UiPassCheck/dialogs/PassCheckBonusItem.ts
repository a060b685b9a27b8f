/*
 * Fills reward lists for the purchase dialogs. fillWithRewards sets the renderer and the count,
 * and each cell then shows its reward or an empty slot.
 */
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { itemCellIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** A reward in the lists of the two purchases, or an empty slot. */
export class PassCheckBonusItem extends FuiComponent {
  setRewardItem(reward: ItemInfo | undefined): void {
    selectPage(this, 'showC', !!reward)
    if (!reward) return
    const cell = itemCellIn(this.getChild('box'))
    cell.initView(reward)
    cell.setNum(reward.amount)
    cell.setDay()
    cell.showItemAni()
    cell.setForever(reward.foreverLight)
  }
}

export function fillWithRewards(list: FuiList, rewards: readonly ItemInfo[], minCells = 0): void {
  list.itemRenderer = (index, cell: PassCheckBonusItem) => cell.setRewardItem(rewards[index])
  // With 5 rewards and a minimum of 21, cells 5 to 20 get undefined and appear empty.
  list.numItems = Math.max(minCells, rewards.length)
}
