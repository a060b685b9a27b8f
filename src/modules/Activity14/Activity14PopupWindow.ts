/*
 * Shows the season's countdown in a popup that can be closed or left for the activity's page. Both
 * ways end in onClose, so the tick against further popups is saved on either of them. If the
 * season is over, the way to the page only shows a toast and the popup stays.
 */
import { ActivityId } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { SeasonCountdown } from '#modules/Activity14/SeasonCountdown'
import type { FuiButton } from '#platform/ui/FuiButton'
import { ActivityHandler } from '#session/handlers/ActivityHandler'

/** Bit of the record's `flag`, counted from 1. */
const NO_MORE_POPUPS = 2

/** Tells at the login that the season is ending. */
export class Activity14PopupWindow extends MyModuleWindow {
  private cboxDontShow!: FuiButton
  private countdown!: SeasonCountdown

  protected override initView(): void {
    super.initView()
    this.countdown = new SeasonCountdown(this)
  }

  override onStartUp(): void {
    this.countdown.start()
  }

  @Click('btnClose')
  onClose(): void {
    // The request is sent only while the bit isn't set, so it isn't repeated for a choice that the
    // record already holds.
    if (this.cboxDontShow.selected && !ActivityMgr.getActivityFlagBit(ActivityId.SeasonSprint, 'flag', NO_MORE_POPUPS)) {
      ActivityHandler.instance.doActivity(ActivityId.SeasonSprint, 'setFlag', { flag: NO_MORE_POPUPS })
    }
    this.closeWindow()
  }

  @Click('btnDetail')
  onDetail(): void {
    // This is the end of the season that the countdown took when it started. Without a season it
    // is 0, so the toast appears then too.
    if (ServerTime.instance.getServerDateValue() > this.countdown.endTimeMs) {
      Toasts.show('活动已结束')
      return
    }
    // Opened first, so that the next popups wait for the center.
    ActivityMgr.openActivity(ActivityId.SeasonSprint)
    this.onClose()
  }
}
