import { UIDefine } from '#common/define/UIDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

/** The holder's item cell. Its size doesn't depend on the holder's. */
export function rewardCell(holder: FuiComponent, scale: number): ItemBaseBox {
  const found = holder.getChildAt<ItemBaseBox>(0)
  if (found) return found
  const cell = holder.addChild(FuiUtil.createExObject<ItemBaseBox>(UIDefine.commui, 'ItemBaseBox'))
  cell.setScale(scale, scale)
  return cell
}
