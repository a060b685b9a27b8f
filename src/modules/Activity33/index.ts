/*
 * Registers the contest's page under UIDefine.Activity33 together with its icon. The mediator
 * decides by the start parameters which window opens, and StartRecords gives these parameters
 * their type.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity33Icon } from '#modules/Activity33/Activity33Icon'
import { Activity33RuleWindow } from '#modules/Activity33/Activity33RuleWindow'
import { Activity33Window } from '#modules/Activity33/Activity33Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'
import type { PageParams } from '#widgets/features/activity/pageContract'

/** With `page` 1 the list of rewards opens above the page. */
type ContestParams = PageParams & { page?: number }

/**
 * Declaration merging adds this module's key to the shared interface from here.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    Activity33: ContestParams
  }
}

class Activity33Mediator extends PageMediator<ContestParams> {
  protected readonly page = { id: ActivityId.StarContest, window: Activity33Window, marksSeen: true, isNewWithoutRecord: true }

  protected override open(params: ContestParams): void {
    // Only the number 1 skips the inherited opening; without page, or with another value, that one
    // runs.
    if (params.page === 1) this.openAlone(Activity33RuleWindow, 'RuleUI')
    else super.open(params)
  }
}

export const register = definePage(UIDefine.Activity33, Activity33Mediator, Activity33Icon)
