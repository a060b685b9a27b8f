import { UIDefine } from '#common/define/UIDefine'
import { Activity21Window } from '#modules/Activity21/Activity21Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity21Mediator extends PageMediator {
  protected readonly page = { id: 21, window: Activity21Window, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.Activity21, Activity21Mediator)
