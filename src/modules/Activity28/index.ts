import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { Activity28Window } from '#modules/Activity28/Activity28Window'

class Activity28Mediator extends OneWindowMediator(Activity28Window, 'MainUI') {}

export const register = defineModule(UIDefine.Activity28, Activity28Mediator)
