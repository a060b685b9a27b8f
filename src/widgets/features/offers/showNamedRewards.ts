/*
 * Turns a bonus into reward rows, each with an item cell, a count and a name. A bonus that yields
 * no rewards empties the list.
 */
import { CommUI } from '#framework/ui/CommUI'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

/** Fills a list whose rows are `namedReward` of the content kit. */
export function showNamedRewards(list: FuiList, bonus: Bonus | null | undefined): void {
  const rewards = RewardUtil.analysisBonus(bonus) ?? []
  list.itemRenderer = (index, row: FuiComponent) => {
    const reward = rewards[index]
    const { name, day, daoAndShuFive, guiAndShuJudge } = reward.itemTypeData
    const holder = row.getChild<FuiComponent>('box')
    // A row that is rendered again keeps the cell it already has as the first child of its box.
    const cell = holder.getChildAt<ItemBaseBox>(0) ?? CommUI.itemBaseBox<ItemBaseBox>(holder)
    cell.initView(reward)
    cell.showItemAni()
    cell.setForever()
    row.getChild('txtCount').text = reward.amount > 1 && !daoAndShuFive && !guiAndShuJudge ? reward.amount : ''
    // A positive day is appended to the name, so 7 gives the name followed by "7天".
    row.getChild('txtItem').text = day > 0 ? `${name}${day}天` : name
  }
  list.numItems = rewards.length
}
