/*
 * Ties the season-skin page to its activity id and item name, sets marksSeen for it, and registers
 * the mediator under the UI key.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity12UI } from '#modules/Activity12/Activity12UI'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity12Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.SeasonSkin, window: Activity12UI, item: 'ActivityUI', marksSeen: true }
}

export const register = definePage(UIDefine.Activity12, Activity12Mediator)
