/*
 * Registers the page of the two packs by handing its UI id, mediator and icon class to definePage;
 * the mediator holds nothing but its settings.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity22Icon } from '#modules/Activity22/Activity22Icon'
import { Activity22Window } from '#modules/Activity22/Activity22Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity22Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.AdvancedGifts, window: Activity22Window, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.Activity22, Activity22Mediator, Activity22Icon)
