import { ActivityModuleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import type { CenterParams } from '#modules/ActivityCenter/ActivityCenterMainWindow'
import { ActivityCenterMainWindow, kindOf } from '#modules/ActivityCenter/ActivityCenterMainWindow'

export class ActivityCenterMediator extends BaseModuleMediator<CenterParams> {
  override startModule(params?: CenterParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const ready = () => {
      this.dispatchModuleOpenComplete()
      if (kindOf(params) !== ActivityModuleType.ACTIVITY_CENTER) return
      this.sendNotification(MainNotes.ACTIVITY_CENTER_OPEN_COMPLETE)
      MVCMgr.activityProxy.activityCenterIsOpening = false
    }
    this.openModuleWindow(ActivityCenterMainWindow, 'ActivityCenterMainWindow', { ready, startArgs: [params] })
  }
}
