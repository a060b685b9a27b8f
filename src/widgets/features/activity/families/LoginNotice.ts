import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import type { FuiButton } from '#platform/ui/FuiButton'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** A notice that comes at every login until the player sends it away for the day. */
export abstract class LoginNotice extends MyModuleWindow {
  private btnSelect!: FuiButton

  /** Bit of `FrontIndexDefine`. */
  protected abstract readonly dayFlag: number

  override onStartUp(): void {
    this.btnSelect.selected = GlobalDefine.getFrontDayFlag(this.dayFlag)
  }

  @Click('btnSelect')
  onTick(): void {
    PlayerHandler.instance.setFrontDayIndex(this.dayFlag, Number(this.btnSelect.selected))
  }

  @Click('btnClose')
  onCloseClick(): void {
    this.closeWindow()
  }

  /** The player wants to see what was chosen, so the login's other popups are dropped. */
  protected lookAt(open: () => void): void {
    MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_LOGIN)
    open()
    this.closeWindow()
  }
}
