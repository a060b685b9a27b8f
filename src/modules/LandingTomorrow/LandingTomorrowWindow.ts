/*
 * Offers two role stories and a plain way out; each of the three buttons ends by closing the
 * module. The server keeps a flag that the window has been shown.
 */
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

/** Shown once on the first day. Asks the player to come again tomorrow. */
export class LandingTomorrowWindow extends DialogWindow {
  override onStartUp(): void {
    const flag = FrontIndexDefine.landingTomorrowRule
    // Recorded on opening, so it counts however the player leaves. A flag that is already set
    // causes no further request.
    if (!GlobalDefine.getFrontFlag(flag)) PlayerHandler.instance.setFrontIndex(flag, 1)
  }

  @Click('btnHuman')
  onHuman(): void {
    this.openStory(102)
  }

  @Click('btnGhost')
  onGhost(): void {
    this.openStory(301)
  }

  private openStory(roleID: number): void {
    ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID, selectType: SeletRoleType.ROLE_STORY })
    // Opening the book doesn't close this window, so it is done here, the same way as with
    // `btnCome`.
    this.onCome()
  }

  @Click('btnCome')
  onCome(): void {
    ModuleMgr.closeModule(UIDefine.LandingTomorrow)
  }
}
