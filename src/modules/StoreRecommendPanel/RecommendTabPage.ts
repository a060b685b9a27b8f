import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { ShopRecommendTypeData } from '#tables/readers/ShopRecommendConfig'
import { ShopRecommendConfig } from '#tables/readers/ShopRecommendConfig'
import { isOwnedForever } from '#widgets/features/shop/figures/figureGoods'
import { RecommendPage, recommended } from '#widgets/features/shop/figures/RecommendPage'
import { BOTTOM_LEFT, showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'

const OWNED_ORDER = 1000

const getOrderID = (row: ShopRecommendTypeData) => (isOwnedForever(recommended(row)) ? OWNED_ORDER : row.order)

export class RecommendTabPage extends RecommendPage {
  protected readonly farScale = 0.8
  private nameCom!: FuiComponent

  /** What the player owns comes last. */
  showRecommendations(): void {
    const rows = [...ShopRecommendConfig.inst.roleDataList].sort((a, b) => getOrderID(a) - getOrderID(b))
    this.showLists(rows.map(recommended), 0)
  }

  protected describe({ id }: RoleTypeData): void {
    showPicture(this.descCom, BundleDefine.ROLE_RECOMM_DESC, `${id}_d`, BOTTOM_LEFT)
    showPicture(this.nameCom, BundleDefine.ROLE_RECOMM_DESC, `${id}_n`, TOP_LEFT)
    // Skins have no film of their own.
    this.getChild('btnSkillVideo').visible = !this.selected?.isSkin
  }

  @Click('btnSkillVideo')
  onOpenSkillVideo(): void {
    if (this.selected) ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: this.selected.role.id })
  }
}
