/*
 * Registers the module of the level gifts; the mediator ties the activity's id to its window and
 * leaves the opening to its base class.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity25Window } from '#modules/Activity25/Activity25Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity25Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.LevelGifts, window: Activity25Window, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.Activity25, Activity25Mediator)
