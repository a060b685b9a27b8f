/*
 * Decides which of two windows the activity opens and keeps the data for its red dot. `open`
 * compares today with the launch day and asks `reachedPhases` whether the player has daily gifts;
 * if either fails, the base class opens the choice of a skin. The gift window gets
 * `readActivityUI` as a callback, so that the overriding steps here run for it as well.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { dayNumber } from '#common/serverDays'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { activityArgs } from '#models/activity/activityStates'
import { Activity8Icon } from '#modules/Activity8/Activity8Icon'
import { Activity8RecvWindow } from '#modules/Activity8/Activity8RecvWindow'
import { Activity8Window } from '#modules/Activity8/Activity8Window'
import type { Launch, LaunchArgs } from '#modules/Activity8/launch'
import { reachedPhases } from '#modules/Activity8/launch'
import { activityRecord } from '#tables/activityRecord'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'
import type { PageParams } from '#widgets/features/activity/pageContract'
import { openPage } from '#widgets/features/activity/pageContract'

/** From the launch on, players with daily gifts see these, and all others the choice of a skin. */
class Activity8Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.TestPhases, window: Activity8Window, marksSeen: true, isNewWithoutRecord: true }

  /**
   * Without a record no phase counts as reached, which leads to the choice of a skin.
   */
  private get record(): Partial<Launch> {
    return activityRecord(this.page.id) ?? {}
  }

  protected override open(params: PageParams): void {
    const args: LaunchArgs = activityArgs(this.page.id)
    const hasGifts = dayNumber() >= args.gongCeTime.startTime && reachedPhases(this.record, args).length > 0
    if (hasGifts) openPage(this, Activity8RecvWindow, 'RecvUI', () => this.readActivityUI())
    else super.open(params)
  }

  protected override readActivityUI(): void {
    super.readActivityUI()
    const { 1: first, 2: second, 3: third } = this.record
    // The same rule as in `choiceOf`: whoever qualified in phase 1 or 2 already owns a skin and
    // has none to choose.
    const canChoose = !first?.reach && !second?.reach && third?.reach
    if (canChoose) LocalStorageMgr.instance.setLocalStorage('activity8_3_no_red', '1')
    // `dot3Red` is added just while a choice is still to be made. Otherwise the spread gets a
    // falsy value or a skin's number and adds nothing.
    ActivityMgr.setCustomData(this.page.id, { ...this.record, ...(canChoose && !third.selectID && { dot3Red: 1 }) })
  }
}

export const register = definePage(UIDefine.Activity8, Activity8Mediator, Activity8Icon)
