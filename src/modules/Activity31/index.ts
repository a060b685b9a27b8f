/*
 * Joins the players' group activity to its window and registers the page. Unlike a page with an
 * entry icon, it passes no icon class to definePage.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity31Window } from '#modules/Activity31/Activity31Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity31Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.PlayersGroup, window: Activity31Window }
}

export const register = definePage(UIDefine.Activity31, Activity31Mediator)
