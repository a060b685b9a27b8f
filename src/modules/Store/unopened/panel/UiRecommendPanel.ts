/*
 * Fills the shared recommendation page and chooses the figure that is selected at first. Later
 * openings leave the page as it is, while role changes on the store bus run setSelectRole again
 * until the panel is disposed.
 */
import { BundleDefine } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { DelayedFirstFill } from '#modules/Store/unopened/panel/DelayedFirstFill'
import { listenOnStoreBus } from '#modules/Store/unopened/storeBus'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RecommendPage, recommendedFigures } from '#widgets/features/shop/figures/RecommendPage'
import { BOTTOM_LEFT, showPicture } from '#widgets/pictures/showPicture'

/** The recommendations in the table's own order. */
export class UiRecommendPanel extends RecommendPage {
  protected readonly farScale = 1
  private readonly firstFill = new DelayedFirstFill(this)
  private readonly stopListening = listenOnStoreBus({
    [MainNotes.ROLE_DATA_UPDATE]: () => this.setSelectRole(),
    [MainNotes.ROLE_DATA_ADD]: () => this.setSelectRole(),
  })

  initView(): Promise<void> {
    return this.firstFill.run(() => {
      // Without this check each opening would jump back to the default figure and lose the
      // player's selection.
      if (!this.selected) this.showRecommendations()
    })
  }

  /** Selects the first figure that the player doesn't own for ever; if he owns all, the second one. */
  private showRecommendations(): void {
    const figures = recommendedFigures()
    // A role without info gives undefined and a role owned for a limited time gives an endTime
    // other than 0, so both count as not owned. End times of 0, 0 and undefined give index 2; if
    // all are 0, findIndex gives -1.
    const unowned = figures.findIndex(({ goods }) => MVCMgr.roleProxy.getRoleInfo(goods.shopID)?.endTime !== 0)
    this.showLists(figures, unowned < 0 ? 1 : unowned)
  }

  protected describe({ id }: RoleTypeData): void {
    showPicture(this.descCom, BundleDefine.ROLE_RECOMM_DESC, id, BOTTOM_LEFT)
  }

  override dispose(): void {
    this.stopListening()
    super.dispose()
  }
}
