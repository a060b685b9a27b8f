/*
 * Registers the page of growth goals with its window and icon. Each time the mediator reads the
 * activity for the UI, it first stores the current task states as custom data and then lets the
 * base class carry on.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { Activity3Icon } from '#modules/Activity3/Activity3Icon'
import { Activity3Window } from '#modules/Activity3/Activity3Window'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class Activity3Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.RoleGoals, window: Activity3Window, marksSeen: true }

  protected override readActivityUI(): void {
    const states = Activity3Config.inst.getAllTaskState()
    // Both keys get the same snapshot, so the last states and the new ones don't differ until one
    // of them is written again.
    ActivityMgr.setCustomData(this.page.id, { lastState: states, newRewardDic: states })
    super.readActivityUI()
  }
}

export const register = definePage(UIDefine.Activity3, Activity3Mediator, Activity3Icon)
