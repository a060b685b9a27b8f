/*
 * Decides which sale page a figure stands on and lets that page steer what a tap does. `show`
 * stores the figure and its page, and the click handlers bound in the constructor read both later,
 * so they act on whatever was shown last. Before the first `show` there is no figure, and the ways
 * to the role book and to an activity do nothing.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import { WITH_ACTIVITY } from '#tables/readers/ShopConfig'
import { WordsOfGoods } from '#widgets/features/offers/WordsOfGoods'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'
import type { FigureGoods } from '#widgets/features/shop/figures/figureGoods'
import { isOwnedForever, SalePage, salePage } from '#widgets/features/shop/figures/figureGoods'
import { showPrice } from '#widgets/features/shop/showPrice'

/** Goods on these pages can't be obtained now, so their button only shows them in the role book. */
const NOT_FOR_SALE: readonly SalePage[] = [SalePage.OnlyShown, SalePage.Ended, SalePage.NotBegun]

/** The price and the buttons of a role or skin: "priceCom", "btnBuyRole" and "btnOwned" of a view, and its controller "ctrlState". */
export class FigureOffer {
  private figure: FigureGoods | undefined
  private page = SalePage.Owned
  private readonly words: WordsOfGoods

  constructor(private readonly view: FuiComponent) {
    this.words = new WordsOfGoods(view)
    view.getChild('btnBuyRole').onClick(this.buyRole, this)
    view.getChild('btnOwned').onClick(this.owned, this)
  }

  show(figure: FigureGoods, isSkinCard = false): void {
    const { goods } = figure
    this.figure = figure
    this.page = salePage(goods, isOwnedForever(figure), isSkinCard)
    // The page alone doesn't prove that an activity is running: goods whose `onlyShow` is 3 fall
    // through to page 3 + 1 = 4, InActivity, even after its end. So the table's own button words
    // are passed only while `isActivityEnd` is false.
    this.words.turnTo(this.page, this.page === SalePage.InActivity && !goods.isActivityEnd ? goods.misc?.btn : '')
    showPrice(this.view.getChild('priceCom'), goods)
  }

  private buyRole(): void {
    GameTextTipsMgr.getInstance().openBuyRoleWin(this.figure?.goods, this.figure?.skin)
  }

  /** Leads to where the goods are obtained. */
  private owned(): void {
    if (!this.figure || this.page === SalePage.Owned) return
    const { goods } = this.figure
    // An activity that is over has nowhere to lead, so the rule isn't followed then. Pages in
    // `NOT_FOR_SALE` are tested first and open the role book regardless.
    const hasNoActivity = goods.onlyShow === WITH_ACTIVITY && goods.isActivityEnd
    if (NOT_FOR_SALE.includes(this.page)) this.onGoToRole()
    else if (!hasNoActivity) RecommendRuleParser.parseRule(goods.misc?.rule)
  }

  onGoToRole(): void {
    if (!this.figure) return
    const { role, skin, isSkin } = this.figure
    const isOnlyShown = this.page === SalePage.OnlyShown
    const params = isOnlyShown
      ? { roleID: role.id, skinID: isSkin ? skin.id : undefined }
      : { roleID: role.id, skinID: skin.id, state: 0, selectType: isSkin ? SeletRoleType.ROLE_SKIN : SeletRoleType.ROLE_ATTRIBUTE }
    ModuleMgr.openModule(UIDefine.RoleBook, isOnlyShown, params)
  }
}
