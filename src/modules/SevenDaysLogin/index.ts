/*
 * Ties the window of the login rewards to a mediator made for one window, and registers the two
 * together with the module's icon under a single id.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { SevenDaysLoginIcon } from '#modules/SevenDaysLogin/SevenDaysLoginIcon'
import { SevenDaysLoginWindow } from '#modules/SevenDaysLogin/SevenDaysLoginWindow'

class SevenDaysLoginMediator extends OneWindowMediator(SevenDaysLoginWindow, 'SevenDaysLoginWindow') {}

export const register = defineModule(UIDefine.SevenDaysLogin, SevenDaysLoginMediator, SevenDaysLoginIcon)
