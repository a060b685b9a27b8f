/*
 * Ties the page window to its activity id in a mediator and registers it under the UI key; the
 * behaviour comes from PageMediator.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity10Window } from '#modules/Activity10/Activity10Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity10Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.NewMapEvent, window: Activity10Window }
}

export const register = definePage(UIDefine.Activity10, Activity10Mediator)
