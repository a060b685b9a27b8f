import { MainNotes } from '#common/define/MainNotes'
import { FirstShow } from '#modules/Store/panel/FirstShow'
import { hearOnStoreBus } from '#modules/Store/storeBus'
import { FigurePage } from '#widgets/features/shop/figures/FigurePage'

/** Serves three pages: humans, ghosts and skins. */
export class UiNewRoleStorePanel extends FigurePage {
  protected override spareWidth = 0
  private readonly firstShow = new FirstShow(this)
  private readonly stopHearing = hearOnStoreBus({
    [MainNotes.ROLE_DATA_UPDATE]: () => this.refreshRoleList(),
    [MainNotes.ROLE_DATA_ADD]: () => this.refreshRoleList(),
  })

  initView(pageName: string): Promise<void> {
    return this.firstShow.run(() => {
      if (pageName !== this.pageName) this.onTeamPageChange(pageName)
    })
  }

  override dispose(): void {
    this.stopHearing()
    super.dispose()
  }
}
