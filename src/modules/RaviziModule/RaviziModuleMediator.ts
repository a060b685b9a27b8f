/*
 * Starts the module by opening its main menu window, and reports the module as open once that
 * window is ready.
 */
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { RaviziMainMenuWindow } from '#modules/RaviziModule/main/RaviziMainMenuWindow'

/** A minimal module for experiments. */
export class RaviziModuleMediator extends BaseModuleMediator {
  override startModule(params?: object, isPreload = false): void {
    super.startModule(params, isPreload)
    this.openModuleWindow(RaviziMainMenuWindow, 'MainMenu', { ready: () => this.dispatchModuleOpenComplete() })
  }
}
