/*
 * Ties the lucky draw's activity id to its window, together with the page options that
 * `PageMediator` reads, and registers the mediator under `UIDefine.Activity44`.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity44Window } from '#modules/Activity44/Activity44Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity44Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.LuckyDraw, window: Activity44Window, item: 'mainUI', marksSeen: true, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.Activity44, Activity44Mediator)
