/*
 * Joins the role tasks' activity id to its window in a page mediator, then passes that mediator
 * and the icon class to definePage, whose result is exported.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity29Icon } from '#modules/Activity29/Activity29Icon'
import { Activity29Window } from '#modules/Activity29/Activity29Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity29Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.RoleTasks, window: Activity29Window }
}

export const register = definePage(UIDefine.Activity29, Activity29Mediator, Activity29Icon)
