import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { input } from '#platform/engine/input'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Size, Vec2 } from '#platform/util/geometry'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemTips } from '#widgets/cells/ItemTips'

/** Anything on the screen that shows an item. */
export type TipsCell = FuiObject & { itemInfo?: ItemInfo | null; itemTypeData?: ItemTypeData | null }

/** Shows the panel that explains an item beside its cell. There is only one panel. */
export class ItemTipsMgr {
  private static instance: ItemTipsMgr | null = null

  private tips: ItemTips | null = null
  private stopWatching: (() => void) | undefined

  static getInstance(): ItemTipsMgr {
    ItemTipsMgr.instance ??= new ItemTipsMgr()
    return ItemTipsMgr.instance
  }

  get isShowItemTips(): boolean {
    return !!this.tips?.parent
  }

  /** Shows the tips until the next touch. The caller may move the panel elsewhere. */
  showItemTips(cell: TipsCell): ItemTips {
    this.hideItemTips()
    this.tips ??= FuiPackage.create(UIDefine.commui, 'ItemTips', ItemTips)!
    const { tips } = this
    const data = cell.itemInfo ?? cell.itemTypeData
    if (data) tips.initView(data)
    const { topBonusLayer, gameMessageLayer } = MyLayerMgr.instance
    const layer = cell.isWithin(topBonusLayer) ? topBonusLayer : gameMessageLayer
    layer.addChild(tips).ensureSize()
    const corner = cell.localToGlobal()
    const end = cell.localToGlobal(cell.width, cell.height)
    const { x, y } = placeTips(
      { ...corner, width: end.x - corner.x, height: end.y - corner.y },
      tips,
      GlobalValue.getScreenSize(),
      GlobalValue.screenPaddingWidth,
    )
    tips.setPosition(x, y)
    this.stopWatching = input.onTouchBeside([], 'begin', () => this.hideItemTips())
    return tips
  }

  hideItemTips(): void {
    if (!this.tips) return
    this.stopWatching?.()
    this.tips.removeFromParent()
  }
}

/** Places the tips above the cell. If there is no room, on its left, then on its right, then below it. */
export function placeTips(cell: Vec2 & Size, tips: Size, screen: Size, padding: number): Vec2 {
  const inside = (x: number, y: number) => ({ x: Math.min(x, screen.width - tips.width), y: Math.min(y, screen.height - tips.height) })
  const middle = cell.x - (Math.floor(tips.width / 2) - Math.floor(cell.width / 2))
  const right = cell.x + cell.width
  if (cell.y >= tips.height) return inside(Math.max(middle, padding), cell.y - tips.height)
  if (cell.x - tips.width >= padding) return inside(cell.x - tips.width, cell.y)
  return right + tips.width <= screen.width ? inside(right, cell.y) : inside(cell.x, cell.y + cell.height)
}
