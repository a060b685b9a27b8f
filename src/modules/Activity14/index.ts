/*
 * Serves one activity in two forms: as a page if a container is given, and otherwise as a popup on
 * its own. That the page was seen is kept as a bit in the activity's record.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { Activity14PopupWindow } from '#modules/Activity14/Activity14PopupWindow'
import { Activity14UI } from '#modules/Activity14/Activity14UI'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'
import type { PageParams } from '#widgets/features/activity/pageContract'

/** Bit of the record's `flag`, counted from 1. */
const SEEN = 1

class Activity14Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.SeasonSprint, window: Activity14UI, item: 'ActivityUI' }

  protected override open(params: PageParams): void {
    if (params.container) super.open(params)
    else this.openAlone(Activity14PopupWindow, 'PopupWindow')
  }

  protected override readActivityUI(): void {
    const { id } = this.page
    // The check keeps later visits from sending the request again. The popup uses bit 2 of the
    // same field, so the two numbers have to stay different.
    if (!ActivityMgr.getActivityFlagBit(id, 'flag', SEEN)) ActivityHandler.instance.doActivity(id, 'setFlag', { flag: SEEN })
  }
}

export const register = definePage(UIDefine.Activity14, Activity14Mediator)
