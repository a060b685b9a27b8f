import { BundleDefine } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { FirstShow } from '#modules/Store/panel/FirstShow'
import { hearOnStoreBus } from '#modules/Store/storeBus'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RecommendPage, recommendedFigures } from '#widgets/features/shop/figures/RecommendPage'
import { BOTTOM_LEFT, showPicture } from '#widgets/pictures/showPicture'

/** The recommendations in the table's own order. */
export class UiRecommendPanel extends RecommendPage {
  protected readonly farScale = 1
  private readonly firstShow = new FirstShow(this)
  private readonly stopHearing = hearOnStoreBus({
    [MainNotes.ROLE_DATA_UPDATE]: () => this.setSelectRole(),
    [MainNotes.ROLE_DATA_ADD]: () => this.setSelectRole(),
  })

  initView(): Promise<void> {
    return this.firstShow.run(() => {
      if (!this.selected) this.showRecommendations()
    })
  }

  /** Begins with the first recommendation that the player doesn't own for ever, or else with the second. */
  private showRecommendations(): void {
    const figures = recommendedFigures()
    const unowned = figures.findIndex(({ goods }) => MVCMgr.roleProxy.getRoleInfo(goods.shopID)?.endTime !== 0)
    this.showLists(figures, unowned < 0 ? 1 : unowned)
  }

  protected describe({ id }: RoleTypeData): void {
    showPicture(this.descCom, BundleDefine.ROLE_RECOMM_DESC, id, BOTTOM_LEFT)
  }

  override dispose(): void {
    this.stopHearing()
    super.dispose()
  }
}
