/*
 * Shows the figures that belong to a page name, and changes them only when another name is asked
 * for. Role changes on the store bus refresh the list until the panel is disposed.
 */
import { MainNotes } from '#common/define/MainNotes'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { DelayedFirstFill } from '#modules/Store/unopened/panel/DelayedFirstFill'
import { listenOnStoreBus } from '#modules/Store/unopened/storeBus'
import { FigurePage } from '#widgets/features/shop/figures/FigurePage'

/** Serves three pages: humans, ghosts and skins. */
export class UiNewRoleStorePanel extends FigurePage {
  protected override spareWidth = 0
  private readonly firstFill = new DelayedFirstFill(this)
  private readonly stopListening = listenOnStoreBus({
    [MainNotes.ROLE_DATA_UPDATE]: () => this.refreshRoleList(),
    [MainNotes.ROLE_DATA_ADD]: () => this.refreshRoleList(),
  })

  initView(pageName: string): Promise<void> {
    return this.firstFill.run(() => {
      // Compared when the fill runs, not when initView is called. Opening the page that is already
      // on show leaves its list alone.
      if (pageName !== this.pageName) this.onTeamPageChange(pageName)
    })
  }

  /** There is no module of this name yet, so nothing happens. */
  onExit(): void {
    ModuleMgr.closeModule('notesOfSoulStore')
  }

  override dispose(): void {
    this.stopListening()
    super.dispose()
  }
}
