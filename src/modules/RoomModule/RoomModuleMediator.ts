import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RoomParams } from '#modules/RoomModule/RoomMainWindow'
import { RoomMainWindow } from '#modules/RoomModule/RoomMainWindow'

/** The window is kept, because players come back to their room after every battle. */
export class RoomModuleMediator extends BaseModuleMediator<RoomParams> {
  override staticModule = true
  override removeBundleWhenClose = false
  override configFiles = ['aiBarrage.csv']
  private window: RoomMainWindow | undefined

  override startModule(params?: RoomParams, isPreload = false): void {
    super.startModule(params, isPreload)
    this.delayClose = false
    const ready = (window: RoomMainWindow) => {
      this.window = window
      if (window.isShowing) window.initRoomPanel()
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(RoomMainWindow, 'UISkin', { ready, show: !isPreload, startArgs: [params] })
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.HUD_WINDOW_OPENED]
  }

  /** A close that was postponed is carried out when the lobby is open. */
  override handleNotification(): void {
    if (!this.delayClose) return
    this.delayClose = false
    ModuleMgr.closeModule(UIDefine.RoomModule)
  }

  override onClose(): void {
    if (!this.delayClose) super.onClose()
  }

  protected override onLeave(): void {
    this.window?.resetUi()
  }
}
