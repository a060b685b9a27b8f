/*
 * Registers the level page with its icon and decides which window a request opens. The mediator's
 * own `page` field describes the main window, while `page` in the parameters is a number sent by
 * the caller.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Activity30Icon } from '#modules/Activity30/Activity30Icon'
import { Activity30RuleWindow } from '#modules/Activity30/Activity30RuleWindow'
import { Activity30Window } from '#modules/Activity30/Activity30Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'
import type { PageParams } from '#widgets/features/activity/pageContract'

/** With `page` 2 the rules open above the page. */
type LevelParams = PageParams & { page?: number }

/**
 * Adds this module's parameters to the shared interface by declaration merging. It affects types
 * only and leaves nothing at run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    Activity30: LevelParams
  }
}

class Activity30Mediator extends PageMediator<LevelParams> {
  protected readonly page = { id: ActivityId.RoleLevels, window: Activity30Window, marksSeen: true }

  protected override open(params: LevelParams): void {
    // Any other number, or none, takes the base class's usual way to the main window.
    if (params.page === 2) this.openAlone(Activity30RuleWindow, 'RuleUI')
    else super.open(params)
  }
}

export const register = definePage(UIDefine.Activity30, Activity30Mediator, Activity30Icon)
