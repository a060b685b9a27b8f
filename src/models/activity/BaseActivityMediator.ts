/*
 * Connects the windows of one activity's module with the player's records. `startModule` notes the
 * id from the start parameters, and `relateView` uses it to give a new window its table row, its
 * id and the current records, so the module has to start before a window is related. Later changes
 * come through `setUserActivityInfo`, which passes them on to the windows that listen to the
 * changed key.
 */
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import type { BaseWindow } from '#framework/module/BaseWindow'
import type { UserActivityData } from '#models/ActivityProxy'
import type { ActivityOpenParams } from '#models/activity/ActivityMgr'
import { BaseActivityWindow } from '#models/activity/BaseActivityWindow'
import { ActivityConfig } from '#tables/readers/ActivityConfig'

/** Mediator of an activity's module. It gives the player's records to the module's windows. */
export class BaseActivityMediator<Params extends Pick<ActivityOpenParams, 'activityId'> = ActivityOpenParams> extends BaseModuleMediator<Params> {
  activityId: number | undefined

  override startModule(startUpParams?: Params, isPreload = false): void {
    super.startModule(startUpParams, isPreload)
    this.activityId = startUpParams?.activityId
    if (!this.activityId) console.error('必须传活动ID')
  }

  override relateView(window: BaseWindow, key: string): void {
    // A window that is already related is skipped, so its opening callbacks don't run again. A new
    // one is filled before the base class relates it.
    if (window instanceof BaseActivityWindow && !this.relatedViews.includes(window)) this.initActiviyInfo(MVCMgr.activityProxy.userActivityData, window)
    super.relateView(window, key)
  }

  initActiviyInfo(data: UserActivityData | undefined, window: BaseActivityWindow): void {
    if (!data) return
    window.typeData = ActivityConfig.inst.getTypeData(this.activityId)!
    window.activityId = this.activityId!
    if (window.listFieldInterests.some((key) => key in data)) window.setUserActivityInfo(data, false)
    else window.onSetEmptyActivityInfo()
  }

  override dispatchModuleOpenComplete(): void {
    super.dispatchModuleOpenComplete()
    // `disposed` is read after the base call, so a module that is disposed during it sends no
    // notification.
    if (this.activityId && !this.disposed) MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_OPEN_COMPLETE, { mediator: this, activityId: this.activityId })
  }

  /** Keys that any of its windows listens to. */
  listFieldInterests(): string[] {
    return [...new Set(this.pages.flatMap((window) => window.listFieldInterests.map(String)))]
  }

  setUserActivityInfo(data: UserActivityData, isUpdate: boolean, key: number | string): void {
    // Ids can be numbers or strings, so both sides are compared as strings.
    for (const window of this.pages) if (window.listFieldInterests.map(String).includes(String(key))) window.setUserActivityInfo(data, isUpdate)
  }

  override dispose(): void {
    super.dispose()
    MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_DISPOSED, { module: this.moduleName, activityId: this.activityId })
  }

  private get pages(): BaseActivityWindow[] {
    return this.relatedViews.filter((window) => window instanceof BaseActivityWindow)
  }
}
