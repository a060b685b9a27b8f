/*
 * Registers the window under `UIDefine.LandingTomorrow`; it declares no opening parameters, as its
 * `onStartUp` takes none.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { LandingTomorrowWindow } from '#modules/LandingTomorrow/LandingTomorrowWindow'

class LandingTomorrowMediator extends OneWindowMediator(LandingTomorrowWindow, 'uiSkin', { showLoading: true }) {}

export const register = defineModule(UIDefine.LandingTomorrow, LandingTomorrowMediator)
