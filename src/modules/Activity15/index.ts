import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity15UI } from '#modules/Activity15/Activity15UI'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity15Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.RookieSkin, window: Activity15UI, item: 'ActivityUI', marksSeen: true }
}

export const register = definePage(UIDefine.Activity15, Activity15Mediator)
