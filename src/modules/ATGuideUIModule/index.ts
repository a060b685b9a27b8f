/*
 * Registers the window under its module key, with a mediator described by no more than the window
 * class, a skin name and a loading option.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { ATGuideUIWindow } from '#modules/ATGuideUIModule/ATGuideUIWindow'

class ATGuideUIMediator extends OneWindowMediator(ATGuideUIWindow, 'UISkin', { showLoading: true }) {}

export const register = defineModule(UIDefine.ATGuideUIModule, ATGuideUIMediator)
