import { UIDefine } from '#common/define/UIDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBox } from '#widgets/cells/ItemBox'

const GAP = 12

/** Shows the rewards side by side, and removes what the holder has shown before. */
export function showItemBoxes(holder: FuiComponent, rewards: readonly ItemInfo[], scale = 1): ItemBox[] {
  holder.removeChildren(0, -1, true)
  return rewards.map((reward, i) => {
    const box = holder.addChild(FuiUtil.createExObject<ItemBox>(UIDefine.commui, 'ItemBox'))
    box.name = `reward${i}`
    box.x = i * (box.width * scale + GAP)
    box.setScale(scale, scale)
    box.initView(reward)
    return box
  })
}
