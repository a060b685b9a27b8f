/*
 * Draws one reward as an item cell without its own background, over a separate ground picture
 * chosen by the item's quality. onConstruct makes the cell and the picture slot once, and setData
 * fills them for each reward or clears the cell when there is none.
 */
import { BundleDefine } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { itemCellIn } from '#widgets/features/items/cells'
import { PictureSlot } from '#widgets/pictures/PictureSlot'

const CELL_SCALE = 92 / 126
const GROUND_SCALE = 0.8

/** A reward on a ground of its quality, with its amount. No screen uses it at present. */
export class NewPlayerTaskItemBox extends MyFuiComponent {
  private txtNum!: FuiObject
  private box!: FuiComponent
  private itemBgCom!: FuiComponent
  /**
   * "declare" leaves no initializer behind, so nothing can reset what onConstruct has assigned.
   */
  declare private cell: ItemBaseBox
  declare private ground: PictureSlot

  override onConstruct(): void {
    super.onConstruct()
    this.txtNum.touchable = false
    this.cell = itemCellIn(this.box, CELL_SCALE)
    this.cell.showBg(false)
    this.ground = new PictureSlot(this.itemBgCom)
    // With the pivot in the middle, the ground shrinks evenly towards its center. Passing
    // pivotAsAnchor back leaves that setting as it was.
    this.itemBgCom.setPivot(0.5, 0.5, this.itemBgCom.pivotAsAnchor)
    this.itemBgCom.setScale(GROUND_SCALE, GROUND_SCALE)
  }

  setData(reward?: ItemInfo | null): void {
    // An amount of 5 reads "X5"; an amount of 1, or no reward, leaves the text empty.
    this.txtNum.text = reward && reward.amount > 1 ? `X${reward.amount}` : ''
    this.cell.initView(reward ?? undefined)
    this.cell.visible = !!reward
    // Without a reward the ground of quality 1 is still drawn, as an empty place.
    this.ground.load(BundleDefine.ITEM_ICON, `quality_${reward?.itemTypeData.quality ?? 1}`)
  }
}
