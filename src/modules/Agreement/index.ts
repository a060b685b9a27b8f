/*
 * Ties the Agreement module to its mediator and exports the registration.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { AgreementModuleMediator } from '#modules/Agreement/AgreementModuleMediator'

export const register = defineModule(UIDefine.Agreement, AgreementModuleMediator)
