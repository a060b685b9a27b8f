/*
 * Registers the module of the rebate activity; its mediator only names the activity and the
 * window, and the base class does the rest.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity24Window } from '#modules/Activity24/Activity24Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity24Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.Rebate, window: Activity24Window, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.Activity24, Activity24Mediator)
