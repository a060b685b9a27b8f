import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { CommUI } from '#framework/ui/CommUI'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { firstSkinOf } from '#widgets/cells/AttachedPicItem'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { ItemBox } from '#widgets/cells/ItemBox'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** Width and height of an `ItemBox`. */
const CELL_SIZE = 126

/** The number of cells that fill the list; `roundRows` decides whether a row that is only partly visible counts. */
export function cellsInView({ width, height }: FuiObject, roundRows: (rows: number) => number = Math.floor): number {
  return Math.floor(width / CELL_SIZE) * roundRows(height / CELL_SIZE)
}

/** A cell that fills the holder. It has no tips, because the screen around it shows the same. */
export function cellWithoutTips(holder: FuiComponent): ItemBaseBox {
  const cell = CommUI.itemBaseBox<ItemBaseBox>(holder)
  cell.isShowTips = false
  return cell
}

/** The cell in the holder, beside whatever its package draws there. A new one fills the holder, or has that `scale`. */
export function itemCellIn(holder: FuiComponent, scale?: number): ItemBaseBox {
  const own = holder.children.find((child) => child instanceof ItemBaseBox)
  if (own) return own
  const cell = CommUI.itemBaseBox<ItemBaseBox>(holder)
  if (scale !== undefined) cell.setScale(scale, scale)
  return cell
}

/** The same for a cell with marks, in its own size. */
export function itemBoxIn(holder: FuiComponent): ItemBox {
  const own = holder.children.find((child) => child instanceof ItemBox)
  return own ?? holder.addChild(FuiUtil.createExObject<ItemBox>(UIDefine.commui, 'ItemBox'))
}

/** A record like those of the bag, for an item that isn't in it. */
export function itemInfoOf(row: ItemTypeData, amount = 0): ItemInfo {
  return Object.assign(new ItemInfo(), { id: row.id, amount, itemTypeData: row })
}

/** The role's face in the middle of the holder, in its own size; nothing for a role that the tables lack. */
export function showPortrait(
  holder: FuiComponent,
  roleID: number | undefined,
  picture: 'smallIcon' | 'tipBigIcon' | 'tipSmallIcon' = 'smallIcon',
): ImageLoaderCom {
  const loader = ImageLoaderCom.inside(holder)
  const skin = roleID ? firstSkinOf(roleID) : null
  loader.visible = !!skin
  if (skin) loader.loadBundle(BundleDefine.SKIN_LARGE_IMG, skin[picture])
  return loader
}
