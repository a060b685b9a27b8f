/*
 * Opens one of two windows for the ranking module, depending on the start parameters: the role
 * chooser for type ROLE_CHOOSER, else the rankings. The parameters travel on to the window's
 * onStartUp through startArgs.
 */
import { FUNCTION_SWITCH } from '#common/define/Enums'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { RankRoleWindow } from '#modules/Rank/RankRoleWindow'
import { RankWindow } from '#modules/Rank/RankWindow'
import { ROLE_CHOOSER } from '#modules/Rank/rankPages'

export interface RankParams {
  /** The page of the left menu. */
  selectIdx?: number
  /** 1 opens the role chooser, which calls `cb`. */
  type?: number
  cb?: (roleID: number) => void
}

export class RankMediator extends MyModuleMediator<RankParams> {
  override startModule(params: RankParams = {}, isPreload = false): void {
    super.startModule(params, isPreload)
    const options = { showLoading: true, ready: () => this.dispatchModuleOpenComplete(), startArgs: [params] }
    if (showIfSwitchedOff(FUNCTION_SWITCH.RANKING)) {
      // No window opens on this path, so ready would not run and the completed opening has to be
      // reported here.
      this.dispatchModuleOpenComplete()
      this.closeModule()
    } else if (params.type === ROLE_CHOOSER) this.openModuleWindow(RankRoleWindow, 'ChangeRole', options)
    else this.openModuleWindow(RankWindow, 'RankUI', options)
  }
}
