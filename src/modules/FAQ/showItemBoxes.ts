/*
 * Fills a list with one box for each reward and returns the boxes in the same order, so that a
 * caller can add taps or marks. The names count from "reward0".
 */
import { UIDefine } from '#common/define/UIDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiList } from '#platform/ui/FuiList'
import type { ItemBox } from '#widgets/cells/ItemBox'

/** Shows the rewards in the list, in place of those before. */
export function showItemBoxes(list: FuiList, rewards: readonly ItemInfo[], scale = 1): ItemBox[] {
  list.removeChildren(0, -1, true)
  return rewards.map((reward, i) => {
    const box = list.addChild(FuiUtil.createExObject<ItemBox>(UIDefine.commui, 'ItemBox'))
    box.name = `reward${i}`
    box.setScale(scale, scale)
    box.initView(reward)
    return box
  })
}
