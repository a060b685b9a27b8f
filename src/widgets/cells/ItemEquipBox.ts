/*
 * Draws a piece of equipment as two layers, its ground shape and its icon, in a normal or a big
 * version. Both layers come from the same bundle, which the size decides.
 */
import { BundleDefine } from '#common/define/Enums'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import type { CellData } from '#widgets/cells/cellItem'
import { itemIn, rowIn } from '#widgets/cells/cellItem'
import { equipGround } from '#widgets/cells/equipShapes'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { selectPage } from '#widgets/selectPage'

/** Shows only the shape and the picture of a piece of equipment. */
export class ItemEquipBox extends FuiComponent {
  itemInfo: ItemInfo | null = null
  itemTypeData: ItemTypeData | null = null

  private shape!: PictureSlot
  private picture!: PictureSlot

  override onConstruct(): void {
    super.onConstruct()
    this.shape = new PictureSlot(this.getChild('equipCom'))
    this.picture = new PictureSlot(this.getChild('itemIcon'))
  }

  /** Without an item it keeps the last shape. */
  initView(data?: CellData, big = false): void {
    this.itemInfo = itemIn(data)
    this.itemTypeData = rowIn(data)
    // The page follows the size even if there is no row, so it is set before the early return.
    selectPage(this, 'bigC', big)
    const row = this.itemTypeData
    if (!row) {
      this.picture.clear()
      return
    }
    const bundle = big ? BundleDefine.ITEM_BIG_ICON : BundleDefine.ITEM_ICON
    this.shape.load(bundle, equipGround(row))
    // Equipment icons carry the suffix "_e", as in ItemBaseBox; an item of another kind would be
    // looked up under that name too.
    this.picture.load(bundle, `${row.icon}_e`)
  }
}

bindToCommUi(ItemEquipBox, 'ItemEquipBox')
