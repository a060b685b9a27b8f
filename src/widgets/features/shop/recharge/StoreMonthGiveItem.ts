/*
 * Shows one gift of the season card as a small item cell with name and duration. The cell is built
 * once on construction, and setGiveItemData then fills it for each gift.
 */
import { ItemSubType } from '#common/define/Enums'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { itemCellIn } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

const CELL_SCALE = 0.45

/** A gift that comes with the season card. */
export class StoreMonthGiveItem extends FuiComponent {
  private cell!: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    this.cell = itemCellIn(this.getChild('itemBox'), CELL_SCALE)
    this.cell.showBg(false)
  }

  setGiveItemData({ itemTypeData: item }: ItemInfo): void {
    this.cell.initView(item)
    this.cell.ImgIcon = false
    this.cell.showItemAni()
    // The name field is optional, so a layout may do without it.
    const name = this.findChild('txtName')
    if (name) name.text = item.name
    if (item.day > 0) this.getChild('txtDay').text = `${item.day}天`
    // An item with 7 days shows "7天"; one without days keeps the old text but switches the page.
    selectPage(this, 'showDayC', item.day > 0)
    selectPage(this, 'nameC', item.subType === ItemSubType.FlowView ? 1 : 2)
  }
}
