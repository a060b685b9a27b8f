/*
 * Ties the daily tasks' activity id to their window and registers the mediator under
 * `UIDefine.Activity7`, along with the icon that shows their dot.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity7Icon } from '#modules/Activity7/Activity7Icon'
import { Activity7Window } from '#modules/Activity7/Activity7Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity7Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.DailyTasks, window: Activity7Window }
}

export const register = definePage(UIDefine.Activity7, Activity7Mediator, Activity7Icon)
