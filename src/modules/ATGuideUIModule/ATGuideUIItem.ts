/*
 * Shows one reward as a scaled-down item cell with its amount and name. The cell is built once on
 * construction, and setData then fills that same cell for whichever reward the list hands over.
 */
import { CommUI } from '#framework/ui/CommUI'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

const CELL_SCALE = 0.8

export interface Reward {
  id: number
  amount: number
}

export class ATGuideUIItem extends FuiComponent {
  declare private cell: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    const holder = this.getChild<FuiComponent>('boxComp')
    this.cell = holder.addChild(CommUI.itemBaseBox<ItemBaseBox>())
    this.cell.setScale(CELL_SCALE, CELL_SCALE)
    // The pivot in the middle also serves as the anchor, so the position set below is that of the
    // cell's center and the scale doesn't shift it.
    this.cell.setPivot(0.5, 0.5, true)
    this.cell.setPosition(holder.width / 2, holder.height / 2)
  }

  setData({ id, amount }: Reward): void {
    const item = ItemConfig.inst.getTypeData(id)
    this.getChild('numTxt').text = amount
    this.getChild('nameTxt').text = item?.name ?? ''
    this.cell.initView(item)
  }
}
