/*
 * Draws a figure's background and portrait on a button and keeps its table row in `typeData` for
 * others to read. Without a figure it only clears the row and switches the controller "state".
 */
import { BundleDefine, RoleType } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ShopRecommendTypeData } from '#tables/readers/ShopRecommendConfig'
import type { RecommendedFigure } from '#widgets/features/shop/figures/figureGoods'
import { showPicture, TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** A card of the carousel. */
export class StoreRecommendRoleItem extends MyComponent(FuiButton) {
  typeData: ShopRecommendTypeData | undefined = undefined
  private roleImg!: FuiComponent
  private roleBgImg!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    // The carousel rescales the cards on every scroll event and measures distance from `x` plus
    // half the width. A pivot in the middle keeps that point still while the card grows.
    this.setPivot(0.5, 0.5)
  }

  setData(figure: RecommendedFigure | undefined): void {
    this.typeData = figure?.row
    selectPage(this, 'state', !!figure)
    if (!figure) return
    const { goods, role, skin } = figure
    this.name = `card${goods.id}`
    showPicture(this.roleBgImg, BundleDefine.SKIN_BG_IMG, skin.bgRes, TOP)
    // The scale depends on the role's type: 0.75 for humans, 0.67 for the others.
    showPicture(this.roleImg, BundleDefine.SKIN_LARGE_IMG, skin.bigIcon, TOP).setImageScale(role.type === RoleType.HUMAN ? 0.75 : 0.67)
  }
}
