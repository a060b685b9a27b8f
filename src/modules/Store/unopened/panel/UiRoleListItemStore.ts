/*
 * Fills one cell of the role list from a goods entry and opens the purchase window from the cell's
 * button. initView has to run first, because it stores the figure that the button later reads.
 */
import { BundleDefine } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { isRoleOwned } from '#modules/Store/unopened/panel/plainOrders'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import type { FigureGoods } from '#widgets/features/shop/figures/figureGoods'
import { figureOf, SalePage } from '#widgets/features/shop/figures/figureGoods'
import { showPrice } from '#widgets/features/shop/showPrice'
import type { PriceCom } from '#widgets/money/PriceCom'
import { showPicture, TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const PICTURE_SCALE = 0.8

/** A role in the list beside its skills. */
export class UiRoleListItemStore extends MyComponent(FuiButton) {
  private roleImg!: FuiComponent
  private roleBgImg!: FuiComponent
  private roleName!: FuiObject
  private priceCom!: PriceCom
  /**
   * Stays undefined until initView has found a role and skin for the goods.
   */
  private figure?: FigureGoods = undefined

  initView(goods: ShopTypeData): void {
    // Stored before the check, so that the buy button of a reused cell doesn't act on the goods
    // shown there earlier.
    this.figure = figureOf(goods)
    if (!this.figure) return
    const { role, skin } = this.figure
    this.name = `goods${goods.id}`
    this.roleName.text = role.name
    showPicture(this.roleImg, BundleDefine.SKIN_LARGE_IMG, skin.bigIcon, TOP).setImageScale(PICTURE_SCALE)
    showPicture(this.roleBgImg, BundleDefine.SKIN_BG_IMG, skin.bgRes, TOP)
    // Ownership comes before the sale state, so an owned role shows as owned even if its goods are
    // only for show. Otherwise the page is onlyShow plus one: 0 gives 1, and 1 gives 2.
    selectPage(this, 'ctrlState', isRoleOwned(goods.id) ? SalePage.Owned : goods.onlyShow + 1)
    showPrice(this.priceCom, goods)
  }

  @Click('btnBuyRole')
  buyRole(): void {
    GameTextTipsMgr.getInstance().openBuyRoleWin(this.figure?.goods, this.figure?.skin)
  }
}
