/*
 * Describes how the icon and the preview of a privilege are drawn for a noble level. Small fills
 * write a colour, a text, a frame or a controller page into a view, and factories such as
 * `percent` and `frame` bind a fill to the name of a child, so that the table at the end can
 * combine them. Fills keep no state: view, config row and level come with each call. The table is
 * partial, so a lookup can yield undefined.
 */
import { Privilege } from '#common/define/Enums'
import { showBadge } from '#modules/VIP/noble'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Color } from '#platform/util/Color'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { selectPageIfThere } from '#widgets/selectPage'

/** Fills the icon or the preview of a privilege for a level. */
type Fill = (view: FuiComponent, row: NoblePrivilegeTypeData, level: number) => void

interface Look {
  /** The icon's item in the package; without one the icon is the picture of the level. */
  icon?: string
  /** Which quality the cell around the icon has: that of the decoration's item, or that of the level. */
  quality?: 'item' | 'level'
  /**
   * Left out where the icon's item needs nothing written into it, as for `LIKE`.
   */
  fillIcon?: Fill
  fillPreview?: Fill
}

const tint: Fill = (view, row, level) => {
  // A level without a colour gets a default `Color`, which also overwrites the colour that the
  // field had before.
  view.getChild<FuiTextField>('txtColor').color = row.getFrameColor(level) ?? new Color()
}
const writeLevel: Fill = (view, _row, level) => {
  view.getChild('txtLv').text = level
}
const percent =
  (child: string): Fill =>
  (view, row, level) => {
    // A value of 5 becomes "+5%".
    view.getChild(child).text = `+${row.valueAt(level)}%`
  }
/**
 * A level without a value sets frame 0 instead of skipping the call.
 */
const frame =
  (child: string): Fill =>
  (view, row, level) =>
    FrameMgr.instance.setFrameUi(view.getChild<FuiComponent>(child), row.valueAt(level) ?? 0)
/** Shows the page that has the value's name. */
const page =
  (controller: string): Fill =>
  (view, row, level) =>
    selectPageIfThere(view, controller, String(row.valueAt(level)))
/**
 * Runs the fills in the given order on the same view, so a later one wins if two write the same
 * child.
 */
const all =
  (...fills: Fill[]): Fill =>
  (view, row, level) => {
    for (const fill of fills) fill(view, row, level)
  }

const fillName: Fill = (view, row, level) => {
  view.getChild('txtColor').text = `贵族${level}级名字`
  tint(view, row, level)
}

export const LOOKS: Partial<Record<number, Look>> = {
  [Privilege.CHAT_COLOR]: { icon: 'ChatColorIcon', quality: 'item', fillIcon: page('frameid'), fillPreview: all(writeLevel, tint) },
  [Privilege.BARRAGE_COLOR]: { icon: 'BarrageIcon', quality: 'item', fillIcon: page('frameid'), fillPreview: tint },
  [Privilege.SYMBOL]: { quality: 'level', fillPreview: (view, _row, level) => showBadge(view.getChild('vipIcon'), level) },
  [Privilege.EXP]: { icon: 'ExpIcon', quality: 'level', fillIcon: page('exp'), fillPreview: percent('txtExpAdd') },
  [Privilege.NAME_COLOR]: {
    icon: 'NameIcon',
    quality: 'item',
    // The page is named after the level itself, not after the row's value, so `page` doesn't fit
    // here.
    fillIcon: (view, _row, level) => selectPageIfThere(view, 'lv', level),
    fillPreview: fillName,
  },
  [Privilege.BUBBLE]: { icon: 'ChatIcon', quality: 'level', fillIcon: frame('icoCom'), fillPreview: all(writeLevel, frame('chatIconCom')) },
  [Privilege.LIKE]: { icon: 'ZanIcon', quality: 'level' },
  [Privilege.HEAD_FRAME]: {
    icon: 'HeadFrameIcon',
    quality: 'level',
    // Here the icon is itself the frame's component, whereas `frame` would look for a child in it.
    fillIcon: (view, row, level) => FrameMgr.instance.setFrameUi(view, row.valueAt(level) ?? 0),
    fillPreview: frame('headIco'),
  },
  [Privilege.BAG]: { icon: 'BagIcon', fillPreview: percent('txtBag') },
  [Privilege.PAINT]: { icon: 'paintIcon', quality: 'level', fillIcon: page('frameId'), fillPreview: page('frameid') },
}
