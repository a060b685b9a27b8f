import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity2UI } from '#modules/Activity2/Activity2UI'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity2Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.Quests, window: Activity2UI, item: 'ActivityUI', marksSeen: true }
}

export const register = definePage(UIDefine.Activity2, Activity2Mediator)
