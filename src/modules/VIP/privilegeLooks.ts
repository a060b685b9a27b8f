import { Privilege, showBadge } from '#modules/VIP/noble'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Color } from '#platform/util/Color'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { selectPageIfThere } from '#widgets/selectPage'

/** Fills the icon or the preview of a privilege for a level. */
type Fill = (view: FuiComponent, row: NoblePrivilegeTypeData, level: number) => void

interface Look {
  /** The icon's item in the package. */
  icon: string
  /** Which quality the cell around the icon has: that of the decoration's item, or that of the level. */
  quality?: 'item' | 'level'
  fillIcon?: Fill
  fillPreview?: Fill
}

const tint: Fill = (view, row, level) => {
  view.getChild<FuiTextField>('txtColor').color = row.getFrameColor(level) ?? new Color()
}
const sample =
  (words: (level: number) => string): Fill =>
  (view, row, level) => {
    view.getChild('txtColor').text = words(level)
    tint(view, row, level)
  }
const percent =
  (child: string): Fill =>
  (view, row, level) => {
    view.getChild(child).text = `+${row.valueAt(level)}%`
  }
const frame =
  (child: string): Fill =>
  (view, row, level) =>
    FrameMgr.instance.setFrameUi(view.getChild<FuiComponent>(child), row.valueAt(level) ?? 0)
const painting =
  (controller: string): Fill =>
  (view, row, level) =>
    selectPageIfThere(view, controller, String(row.valueAt(level)))
const badge =
  (child: string): Fill =>
  (view, _row, level) =>
    showBadge(view.getChild(child), level)

export const LOOKS: Partial<Record<number, Look>> = {
  [Privilege.CHAT_COLOR]: { icon: 'ChatColorIcon', quality: 'item', fillIcon: tint, fillPreview: sample((level) => `贵族${level}级的聊天文字`) },
  [Privilege.BARRAGE_COLOR]: { icon: 'BarrageIcon', quality: 'item', fillIcon: tint, fillPreview: sample(() => '这一局真精彩！') },
  [Privilege.SYMBOL]: { icon: 'SignIcon', quality: 'level', fillIcon: badge('vipIcon'), fillPreview: badge('signCom') },
  [Privilege.EXP]: { icon: 'ExpIcon', quality: 'level', fillIcon: percent('txtExp'), fillPreview: percent('txtExpAdd') },
  [Privilege.NAME_COLOR]: { icon: 'NameIcon', quality: 'item', fillIcon: tint, fillPreview: sample((level) => `贵族${level}级名字`) },
  [Privilege.BUBBLE]: { icon: 'ChatIcon', quality: 'level', fillIcon: frame('icoCom'), fillPreview: frame('chatIconCom') },
  [Privilege.LIKE]: { icon: 'ZanIcon', quality: 'level' },
  [Privilege.HEAD_FRAME]: { icon: 'HeadFrameIcon', quality: 'level', fillIcon: frame('icoCom'), fillPreview: frame('headIco') },
  [Privilege.BAG]: { icon: 'BagIcon', fillPreview: percent('txtBag') },
  [Privilege.PAINT]: { icon: 'paintIcon', quality: 'level', fillIcon: painting('frameId'), fillPreview: painting('frameid') },
}
