/*
 * Lists recommended figures with those the player owns at the end, and shows name and description
 * pictures for the selected one. The base class supplies the selection that the video button
 * depends on.
 */
import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RecommendedFigure } from '#widgets/features/shop/figures/figureGoods'
import { isOwnedForever } from '#widgets/features/shop/figures/figureGoods'
import { RecommendPage, recommendedFigures } from '#widgets/features/shop/figures/RecommendPage'
import { BOTTOM_LEFT, showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'

/** The `order` of figures that the player owns. */
const OWNED_ORDER = 1000

export class RecommendTabPage extends RecommendPage {
  protected readonly farScale = 0.8
  private nameCom!: FuiComponent
  private btnSkillVideo!: FuiButton

  showRecommendations(): void {
    // Owned figures count as 1000. With orders 3, 5 and 8 and the first one owned, the places are
    // 1000, 5 and 8, so the list reads 5, 8, 3. Owned figures tie and keep their relative order,
    // as the sort is stable.
    const placeOf = (figure: RecommendedFigure) => (isOwnedForever(figure) ? OWNED_ORDER : figure.row.order)
    this.showLists(
      recommendedFigures().sort((a, b) => placeOf(a) - placeOf(b)),
      0,
    )
  }

  protected describe({ id }: RoleTypeData): void {
    // Skins have no film of their own.
    this.btnSkillVideo.visible = !this.selected?.isSkin
    // For id 12 the pictures are 12_d and 12_n.
    showPicture(this.descCom, BundleDefine.ROLE_RECOMM_DESC, `${id}_d`, BOTTOM_LEFT)
    showPicture(this.nameCom, BundleDefine.ROLE_RECOMM_DESC, `${id}_n`, TOP_LEFT)
  }

  @Click('btnSkillVideo')
  onOpenSkillVideo(): void {
    // Without a selection the click does nothing.
    if (this.selected) ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: this.selected.role.id })
  }
}
