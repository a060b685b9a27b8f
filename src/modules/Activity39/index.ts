import { UIDefine } from '#common/define/UIDefine'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { Activity39Icon } from '#modules/Activity39/Activity39Icon'
import { Activity39Window } from '#modules/Activity39/Activity39Window'
import { definePage } from '#widgets/features/activity/PageMediator'

class Activity39Mediator extends OneWindowMediator(Activity39Window, 'uiSkin') {}

export const register = definePage(UIDefine.Activity39, Activity39Mediator, Activity39Icon)
