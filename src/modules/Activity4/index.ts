/*
 * Ties the calling tasks' activity id to the window that shows them, and registers the pair under
 * `UIDefine.Activity4` by way of `definePage`.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity4Window } from '#modules/Activity4/Activity4Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity4Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.CallingTasks, window: Activity4Window }
}

export const register = definePage(UIDefine.Activity4, Activity4Mediator)
