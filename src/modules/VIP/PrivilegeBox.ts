/*
 * Draws the icon of a privilege at a given level and fills lists with such icons. `LOOKS`, keyed
 * by the privilege's id, decides both the quality page and what goes into the holder: a drawn
 * component, or the level's VIP badge if the look names none.
 */
import { BundleDefine, FixType, ItemQuality } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { LOOKS } from '#modules/VIP/privilegeLooks'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'
import { fillList } from '#widgets/features/offers/fillList'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/**
 * The rule comes from `LOOKS`: 'level' uses the level itself, capped at Orange; another source
 * takes the quality of the item behind the frame that the row names for this level. If a link of
 * that chain is missing, the result is 0.
 */
function qualityOf(row: NoblePrivilegeTypeData, level: number): number {
  const source = LOOKS[row.id]?.quality
  if (source === 'level') return Math.min(level, ItemQuality.Orange)
  const itemID = source && FrameConfig.inst.getTypeData(row.valueAt(level))?.itemID
  return (itemID && ItemConfig.inst.getTypeData(itemID)?.quality) || 0
}

/** The icon of one privilege at one level. */
export class PrivilegeBox extends FuiComponent {
  declare privData: NoblePrivilegeTypeData

  setData(row: NoblePrivilegeTypeData, level: number): void {
    const holder = this.getChild<FuiComponent>('comIcon')
    const look = LOOKS[row.id]
    this.privData = row
    // A box can be filled again with another row, so the former icon has to go first, or the new
    // one would lie on top of it.
    holder.removeChildren(0, -1, true)
    selectPage(this, 'quality', qualityOf(row, level))
    if (!look) return
    if (!look.icon) {
      const badge = showPicture(holder, BundleDefine.VIP_ICON, level)
      // A holder without a size only marks the place.
      if (holder.width > 0) badge.setFixed(FixType.SHOW_ALL)
      return
    }
    const icon = holder.addChild(FuiPackage.create<FuiComponent>(UIDefine.VIP, look.icon)!)
    // Centred: an icon 60 wide in a holder 100 wide starts at 20.
    icon.setPosition((holder.width - icon.width) / 2, (holder.height - icon.height) / 2)
    look.fillIcon?.(icon, row, level)
  }
}

/** `item`: that of the rows, each with a `PrivilegeBox` of that name and "labName". */
export function listPrivileges(list: FuiList, item: string, box: string, rows: readonly NoblePrivilegeTypeData[], level: number): void {
  fillList(list, `VIP/${item}`, rows, (cell: FuiComponent, row) => {
    cell.getChild<PrivilegeBox>(box).setData(row, level)
    cell.getChild('labName').text = row.name
  })
}
