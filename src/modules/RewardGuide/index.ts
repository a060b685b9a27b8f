/*
 * Registers the guide as a module with a single window that takes no parameters, together with the
 * icon that belongs to it.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { RewardGuideIcon } from '#modules/RewardGuide/RewardGuideIcon'
import { RewardGuideWindow } from '#modules/RewardGuide/RewardGuideWindow'

class RewardGuideMediator extends OneWindowMediator(RewardGuideWindow, 'MainUI') {}

export const register = defineModule(UIDefine.RewardGuide, RewardGuideMediator, RewardGuideIcon)
