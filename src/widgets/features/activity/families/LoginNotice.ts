import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import type { FuiButton } from '#platform/ui/FuiButton'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** A notice that comes at every login until the player sends it away for the day. */
export abstract class LoginNotice extends MyModuleWindow {
  private btnSelect!: FuiButton

  /** Bit of `FrontIndexDefine`. */
  protected abstract readonly dayFlag: number
  /** By the name of a button: where it leads. */
  protected abstract readonly looks: Record<string, (() => void) | undefined>

  override onStartUp(): void {
    this.btnSelect.selected = GlobalDefine.getFrontDayFlag(this.dayFlag)
  }

  override buttonTrigger(name: string): void {
    if (name === 'btnSelect') {
      PlayerHandler.instance.setFrontDayIndex(this.dayFlag, Number(this.btnSelect.selected))
      return
    }
    const look = this.looks[name]
    // The player wants to see what was chosen, so the login's other popups are dropped.
    if (look) MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_LOGIN)
    look?.()
    this.closeWindow()
  }
}
