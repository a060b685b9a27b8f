/*
 * Registers the page of open rooms under UIDefine.Activity36, without an icon; the mediator
 * supplies id, window and two flags for PageMediator.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity36Window } from '#modules/Activity36/Activity36Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity36Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.Companions, window: Activity36Window, marksSeen: true, isNewWithoutRecord: true }
}

export const register = definePage(UIDefine.Activity36, Activity36Mediator)
