import { ItemQuality } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { LOOKS } from '#modules/VIP/privilegeLooks'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'
import { selectPage } from '#widgets/selectPage'

function qualityOf(row: NoblePrivilegeTypeData, level: number): number {
  const source = LOOKS[row.id]?.quality
  if (source === 'level') return Math.min(level, ItemQuality.Orange)
  const itemID = source && FrameConfig.inst.getTypeData(row.valueAt(level))?.itemID
  return (itemID && ItemConfig.inst.getTypeData(itemID)?.quality) || 0
}

/** The icon of one privilege at one level. */
export class PrivilegeBox extends FuiComponent {
  setData(row: NoblePrivilegeTypeData, level: number): void {
    const holder = this.getChild<FuiComponent>('comIcon')
    const look = LOOKS[row.id]
    holder.removeChildren(0, -1, true)
    selectPage(this, 'quality', qualityOf(row, level))
    if (!look) return
    const icon = holder.addChild(FuiUtil.createObject<FuiComponent>(UIDefine.VIP, look.icon)!)
    look.fillIcon?.(icon, row, level)
  }
}

/** Fills a list whose rows have a `PrivilegeBox` "icoCom" and the name of the privilege. */
export function listPrivileges(list: FuiList, rows: readonly NoblePrivilegeTypeData[], level: number): void {
  list.itemRenderer = (index, cell: FuiComponent) => {
    cell.getChild<PrivilegeBox>('icoCom').setData(rows[index], level)
    cell.getChild('labName').text = rows[index].name
  }
  list.numItems = rows.length
}
