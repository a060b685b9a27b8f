/*
 * Registers the module for sharing out an item entry and picks its window. Type 1 opens the window
 * for one camp, and anything else, missing parameters included, opens the one with tabs. Both get
 * the same options and report through ready that the module is open.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { DaoOrGuiShuWindow } from '#modules/ExpBookBlessBag/DaoOrGuiShuWindow'
import { ExpBookBlessBagWindow } from '#modules/ExpBookBlessBag/ExpBookBlessBagWindow'
import type { ExpBookBlessBagOpenParams } from '#modules/ExpBookBlessBag/SharingWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ExpBookBlessBag: ExpBookBlessBagOpenParams
  }
}

const FOR_ONE_CAMP = 1

class ExpBookBlessBagMediator extends MyModuleMediator<ExpBookBlessBagOpenParams> {
  override startModule(params?: ExpBookBlessBagOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // The array is the argument list of onStartUp, so params arrive there as its first argument.
    const options = { showLoading: true, startArgs: [params], ready: () => this.dispatchModuleOpenComplete() }
    if (params?.type === FOR_ONE_CAMP) this.openModuleWindow(DaoOrGuiShuWindow, 'DaoOrGuiShuUI', options)
    else this.openModuleWindow(ExpBookBlessBagWindow, 'MainUI', options)
  }
}

export const register = defineModule(UIDefine.ExpBookBlessBag, ExpBookBlessBagMediator)
