import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { now } from '#platform/engine/time'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import type { FigureGoods } from '#widgets/features/shop/figures/figureGoods'
import { orderFigures } from '#widgets/features/shop/figures/figureGoods'
import type { StoreRoleListItem } from '#widgets/features/shop/figures/StoreRoleListItem'

/** If filling the list took longer than this, it is shown after `SHOW_DELAY_MS`, so that filling and drawing don't fall into one frame. */
const SLOW_FILL_MS = 150
const SHOW_DELAY_MS = 50

function goodsOf(pageName: string): readonly ShopTypeData[] {
  const { allSaleHuman, allSaleGhost, allSaleSkin } = ShopConfig.inst
  return { human: allSaleHuman, ghost: allSaleGhost, skin: allSaleSkin }[pageName] ?? []
}

/** The grid of humans, of ghosts or of skins. */
export class FigurePage extends MyFuiComponent {
  protected pageName = ''
  /** Added to the width of the whole columns. */
  protected spareWidth = 5
  private roleList!: FuiList
  private figures: FigureGoods[] = []

  override onConstruct(): void {
    super.onConstruct()
    this.roleList.setVirtual()
    this.roleList.itemRenderer = (index, cell) => this.onRenderRole(index, cell)
    this.on(FuiEvents.SIZE_CHANGED, this.onResized, this)
  }

  private onRenderRole(index: number, cell: StoreRoleListItem): void {
    cell.initView(this.figures[index])
  }

  /** Shows the figures of a tab. */
  onTeamPageChange(pageName: string): void {
    this.pageName = pageName
    this.refreshRoleList(false)
    this.select(0)
  }

  /** The selection follows its goods to their new place, if they were in view. */
  refreshRoleList(keepSelection = true): void {
    const { roleList } = this
    const { selectedIndex } = roleList
    const selected = keepSelection && roleList.itemAt(selectedIndex) ? this.figures[selectedIndex] : undefined
    const start = now()
    roleList.removeFromParent()
    this.figures = orderFigures(goodsOf(this.pageName))
    roleList.numItems = this.figures.length
    if (selected) this.selectRole(selected.goods.id)
    this.cancelRefill()
    if (now() - start > SLOW_FILL_MS) this.scheduleOnce(this.attachList, SHOW_DELAY_MS, this)
    else this.attachList()
  }

  private attachList(): void {
    this.addChild(this.roleList)
  }

  cancelRefill(): void {
    this.unschedule(this.attachList, this)
  }

  selectRole(shopId: number): void {
    const index = this.figures.findIndex(({ goods }) => goods.id === shopId)
    if (index >= 0) this.select(index)
  }

  private select(index: number): void {
    this.roleList.scrollToView(index)
    this.roleList.selectedIndex = index
  }

  /** The selected goods stay in view: at the first visit they are selected before the shop gives the page its size. */
  private onResized(): void {
    const { roleList } = this
    const { selectedIndex } = roleList
    const isInView = roleList.itemAt(selectedIndex) !== null
    this.fitColumns()
    if (isInView) roleList.scrollToView(selectedIndex)
  }

  private fitColumns(): void {
    const { defaultItem, columnGap, drawnWidth } = this.roleList
    // Such a list fits its cells to any width.
    if (drawnWidth > 0) {
      this.roleList.width = this.width
      return
    }
    const pitch = (FuiPackage.itemByUrl(defaultItem)?.width ?? 0) + columnGap
    const columns = Math.max(1, Math.floor(this.width / pitch))
    this.roleList.width = columns * pitch - columnGap + this.spareWidth
  }

  override dispose(): void {
    // The list may be detached from the page, so it is disposed by itself.
    this.roleList?.dispose()
    super.dispose()
  }
}
