/*
 * Draws one reward in an item cell, which is created by the first setItemData and reused by later
 * ones, so that redrawing a row doesn't stack cells in its box. The amount is set after initView
 * has filled the cell.
 */
import { CommUI } from '#framework/ui/CommUI'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

const CELL_SCALE = 0.6

export class RoleStoryRewardItem extends FuiComponent {
  private cell: ItemBaseBox | null = null

  setItemData(item: ItemInfo): void {
    this.cell ??= this.getChild<FuiComponent>('box').addChild(CommUI.itemBaseBox<ItemBaseBox>())
    this.cell.setScale(CELL_SCALE, CELL_SCALE)
    this.cell.initView(item)
    this.cell.setForever()
    this.cell.setNum(item.amount)
  }
}
