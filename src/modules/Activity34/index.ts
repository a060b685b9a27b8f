/*
 * Registers the page of the grade payments: the mediator joins activity id and window, and
 * definePage binds it to UIDefine.Activity34 and the icon.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity34Icon } from '#modules/Activity34/Activity34Icon'
import { Activity34Window } from '#modules/Activity34/Activity34Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity34Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.GradePay, window: Activity34Window }
}

export const register = definePage(UIDefine.Activity34, Activity34Mediator, Activity34Icon)
