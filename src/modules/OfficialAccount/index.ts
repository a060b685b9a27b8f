/*
 * Registers the information page's mediator as a module under UIDefine.OfficialAccount.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OfficialAccountMediator } from '#modules/OfficialAccount/OfficialAccountMediator'

export const register = defineModule(UIDefine.OfficialAccount, OfficialAccountMediator)
