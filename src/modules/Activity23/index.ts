/*
 * Registers the module of the doll lottery, whose mediator serves two windows: the activity page,
 * and the animation of an opening that plays above it. The parameter type decides between them.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import type { OpeningParams } from '#modules/Activity23/Activity23OpenWindow'
import { Activity23OpenWindow } from '#modules/Activity23/Activity23OpenWindow'
import { Activity23Window } from '#modules/Activity23/Activity23Window'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'
import type { PageParams } from '#widgets/features/activity/pageContract'

/** With `type` 1 the opening of a doll plays above the page. */
type DollParams = PageParams & Partial<OpeningParams> & { type?: number }

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Activity23: DollParams
  }
}

class Activity23Mediator extends PageMediator<DollParams> {
  protected readonly page = { id: ActivityId.NestingDolls, window: Activity23Window, opensOutsideCenter: true }

  /**
   * openAlone() is for the animation, which Activity23Window asks for with type 1 while the page
   * stays beneath it. Other parameters go the usual way of a page.
   */
  protected override open(params: DollParams): void {
    if (params.type === 1) this.openAlone(Activity23OpenWindow, 'OpenUI')
    else super.open(params)
  }
}

export const register = definePage(UIDefine.Activity23, Activity23Mediator)
