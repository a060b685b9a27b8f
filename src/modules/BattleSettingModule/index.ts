/*
 * Ties the settings mediator to its module id and exports the result as `register`.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { BattleSettingMediator } from '#modules/BattleSettingModule/BattleSettingMediator'

export const register = defineModule(UIDefine.BattleSettingModule, BattleSettingMediator)
