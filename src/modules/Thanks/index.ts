/*
 * Sets up the board of thanks as a module with a single window and an icon of its own. Each start
 * is logged before the base class carries it out, so the entry doesn't depend on the window having
 * opened.
 */
import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { ThanksIcon } from '#modules/Thanks/ThanksIcon'
import { ThanksWindow } from '#modules/Thanks/ThanksWindow'
import { CMD } from '#net/CMD'

class ThanksMediator extends OneWindowMediator(ThanksWindow, 'MainUI') {
  override configFiles = ['thanks.csv']

  override startModule(params?: object, isPreload = false): void {
    CMD.instance.operlog(LogId.Log_2015)
    super.startModule(params, isPreload)
  }
}

export const register = defineModule(UIDefine.Thanks, ThanksMediator, ThanksIcon)
