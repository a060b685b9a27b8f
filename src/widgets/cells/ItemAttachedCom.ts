/*
 * Fills the part of the item tips that lists the level bonuses of equipment, handing the item to
 * two AttachedPropItem rows.
 */
import { bindToCommUi } from '#framework/load/uiClasses'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import type { AttachedPropItem } from '#widgets/cells/AttachedPropItem'
import type { CellData } from '#widgets/cells/cellItem'
import { itemIn, rowIn } from '#widgets/cells/cellItem'

/** The two properties that equipment gains for a role at its highest levels. */
export class ItemAttachedCom extends FuiComponent {
  itemInfo: ItemInfo | null = null
  itemTypeData: ItemTypeData | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
  }

  initView(data: CellData): void {
    this.itemInfo = itemIn(data)
    this.itemTypeData = rowIn(data)
    const { itemInfo } = this
    // An item with a rid needs no hint; a bare table row or an item without a rid gets it.
    this.getChild<FuiComponent>('txtCom').getChild('tipTxt').text = itemInfo?.rid ? '' : '突破IV/V级，将激活额外属性'
    // A bare table row ends here, and the list keeps its former rows.
    if (!itemInfo) return
    const list = this.getChild<FuiList>('propList')
    list.itemRenderer = (index, row) => (row as AttachedPropItem).initView(index, itemInfo)
    // Must not exceed the number of STAGES in AttachedPropItem, which the index selects from.
    list.numItems = 2
  }
}

bindToCommUi(ItemAttachedCom, 'ItemAttachedCom')
