import { GlobalDefine } from '#framework/GlobalDefine'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { AutoPopUpWinMgr } from '#models/AutoPopUpWinMgr'
import type { FuiButton } from '#platform/ui/FuiButton'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** A notice that is shown at every login, unless the player has ticked that he wants no more of it today. */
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

  /** Opens what the player wants to see, without the login's other popups. */
  protected openAndSkipPopups(open: () => void): void {
    AutoPopUpWinMgr.getInstance().skipGreetings()
    open()
    this.closeWindow()
  }
}
