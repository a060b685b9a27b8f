/*
 * Draws one coffin item as a half-size item box and opens its tips on a press. The box's own tips
 * are switched off, and showTips asks BattleMiscMgr for them and places them with placeOfTips.
 * listItems fills a whole list with such cells for other panels.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { BattleMiscMgr, touchRecord } from '#battle/hud/panel/BattleMiscMgr'
import { BattlePlugPkgName } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { RawTouch } from '#platform/engine/input'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Size, Vec2 } from '#platform/util/geometry'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

const SCALE = 0.5
const CELL_WIDTH = 65

/** An item that a coffin may hold; a press shows what it does. */
export class BattleOpenGuanCaiItem extends FuiComponent {
  private box!: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    const holder = this.getChild<FuiComponent>('boxComp')
    const box = holder.addChild(FuiPackage.create(UIDefine.commui, 'ItemBaseBox', ItemBaseBox) as ItemBaseBox)
    box.isShowTips = false
    box.setScale(SCALE, SCALE)
    // Centres the box by its scaled size: a box 100 wide takes 50, so in a holder of 65 it starts
    // at 7.5.
    box.setPosition((holder.width - box.width * SCALE) / 2, (holder.height - box.height * SCALE) / 2)
    box.node.on('touch-start', this.showTips, this)
    this.box = box
  }

  setData(itemId: number): void {
    this.box.initView(ItemConfig.inst.getTypeData(itemId))
    this.box.showItemAni()
  }

  private showTips(touch: RawTouch): void {
    const tips = BattleMiscMgr.instance.createItemTips(this.box.itemTypeData, true, true, touchRecord(touch))
    if (!tips) return
    const { x, y } = placeOfTips(this.localToGlobal(), tips, GlobalValue.getScreenSize())
    tips.setPosition(x, y)
  }
}

/** Above the cell, or beside it where there is no room; never off the screen. */
function placeOfTips(cell: Vec2, tips: Size, screen: Size): Vec2 {
  // Beside is chosen when the tips are taller than the space above the cell. With tips of 200 by
  // 150, a cell at (300, 400) puts them above, at (232, 250); a cell at (300, 100) puts them to
  // the left, at (32, 100).
  const isBeside = cell.y < tips.height
  let x = cell.x - (Math.trunc(tips.width / 2) - Math.trunc(CELL_WIDTH / 2)) - (isBeside ? tips.width : 0)
  // No room on the left: for a cell at x 150 the same tips would start at -118, so they go to its
  // right, at 215. Tips above the cell just stop at the edge.
  if (x < 0) x = isBeside ? cell.x + CELL_WIDTH : 0
  else x = Math.min(x, screen.width - tips.width)
  return { x, y: Math.min(isBeside ? cell.y : cell.y - tips.height, screen.height - tips.height) }
}

/**
 * Without ids the list is emptied. The renderer keeps a reference to the array, so it shouldn't be
 * changed while the list is in use.
 */
export function listItems(list: FuiList, itemIds: readonly number[] = []): void {
  list.itemRenderer = (index, cell: BattleOpenGuanCaiItem) => cell.setData(itemIds[index])
  list.numItems = itemIds.length
}

bindToBattleUi(BattleOpenGuanCaiItem, BattlePlugPkgName.guanCaiUI, 'item')
