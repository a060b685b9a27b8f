/*
 * Registers the weekend gift page by handing its UI id, mediator and icon class to definePage; the
 * mediator adds just the settings that its base class works with.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity19Icon } from '#modules/Activity19/Activity19Icon'
import { Activity19Window } from '#modules/Activity19/Activity19Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity19Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.WeekendGifts, window: Activity19Window, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.Activity19, Activity19Mediator, Activity19Icon)
