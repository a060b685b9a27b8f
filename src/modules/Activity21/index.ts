/*
 * Registers the trial pack page under its UI id, without an icon class; the mediator just supplies
 * settings to its base class.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity21Window } from '#modules/Activity21/Activity21Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity21Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.TrialPacks, window: Activity21Window, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.Activity21, Activity21Mediator)
