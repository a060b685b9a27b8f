/*
 * Registers the page by handing its UI id, mediator and icon class to definePage; the mediator
 * names the window and the page settings for its base class.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity18Icon } from '#modules/Activity18/Activity18Icon'
import { Activity18Window } from '#modules/Activity18/Activity18Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity18Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.Upgrades, window: Activity18Window, marksSeen: true, isNewWithoutRecord: true, opensOutsideCenter: true }

  constructor() {
    super()
    console.log('Activity18Mediator inited')
  }

  /**
   * The base call does the reading and has to stay; this override adds a console line after it.
   */
  protected override readActivityUI(): void {
    super.readActivityUI()
    console.log('Activity18Window inited...')
  }
}

export const register = definePage(UIDefine.Activity18, Activity18Mediator, Activity18Icon)
