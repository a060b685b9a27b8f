/*
 * Opens the login window, moves it between layers as notifications arrive, and closes the module
 * when the game behind it is ready. The window is known only from the ready callback on, so layer
 * notifications that come earlier change nothing.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { AgreementWindow } from '#modules/Agreement/AgreementWindow'
import type { Notification } from '#platform/notify/Notification'
import { sessionHooks } from '#session/sessionHooks'

/** The login screen stays in front until the lobby, or a tutorial, is ready behind it. */
export class AgreementModuleMediator extends MyModuleMediator {
  private window: AgreementWindow | undefined
  private m_pHudWindowInited = false

  override startModule(params?: object, isPreload = false): void {
    super.startModule(params, isPreload)
    const ready = (opened: AgreementWindow) => {
      this.window = opened
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(AgreementWindow, 'AgreeUI', { ready, startArgs: [params] })
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.CHANGE_AGREEMENTWINDOW_LAYER, MainNotes.HUD_WINDOW_OPENED, MainNotes.GUIDE_RES_LOADED, MainNotes.MODULE_OPEN_COMPLETE]
  }

  override handleNotification({ name, body }: Notification): void {
    switch (name) {
      case MainNotes.CHANGE_AGREEMENTWINDOW_LAYER:
        // Above all windows, below the loading views.
        if (this.window) MyLayerMgr.instance.loaderLayer.addChildAt(this.window, 0)
        break
      case MainNotes.MODULE_OPEN_COMPLETE:
        // Adding the window to its present parent again brings it back in front once the battle
        // module has opened.
        if (body === UIDefine.BattleModule) this.window?.parent?.addChild(this.window)
        break
      case MainNotes.HUD_WINDOW_OPENED:
        this.m_pHudWindowInited = true
        this.checkCloseModule()
        break
      default:
        this.checkCloseModule()
    }
  }

  private checkCloseModule(): void {
    // Both conditions are tested at either event, so their order doesn't matter. If the HUD opens
    // while the guide is still loading, GUIDE_RES_LOADED gets here through the default branch and
    // closes the module then.
    if (this.m_pHudWindowInited && !sessionHooks.GameGuideLoadMgr.isLoading) this.closeModule()
  }
}
