import { above } from '#common/above'
import { hasBit } from '#common/CBitOperation'
import { ActivityModuleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { CustomData } from '#models/ActivityProxy'
import type { ActivityInfo } from '#models/vo/ActivityInfo'
import { activityRecord } from '#tables/activityRecord'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import type { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

/** Start parameters of the opened module. The caller can add fields of its own. */
export interface ActivityOpenParams {
  /** The center in which the activity opens; without it the row decides. */
  moduleType?: ActivityModuleType
  /** For a module of its own. */
  activityId?: number
  /** For a center: the activity that it shows first. */
  gotoPage?: number
  delayCookie?: number
  [field: string]: unknown
}

export type ActivityIconClass = new () => BaseActivityIconMediator

/** Opens activities, and reads and writes their data. */
export class ActivityMgr {
  /** By module name. Each activity's bundle registers its icon when it loads. */
  static readonly activityIconDefines = new Map<string, ActivityIconClass>()

  static registerActivity(moduleName: string, icon: ActivityIconClass): void {
    ActivityMgr.activityIconDefines.set(moduleName, icon)
  }

  /** `serial`: waits for the module operations that are queued. */
  static openActivity(id: number, params?: ActivityOpenParams | null, serial = false): void {
    const row = ActivityConfig.inst.getTypeData(id, false)
    if (!row) return
    const start = params ?? {}
    start.moduleType ??= row.moduleType
    const standsAlone = start.moduleType === ActivityModuleType.STANDALONE
    if (standsAlone) start.activityId = id
    else {
      start.gotoPage = id
      delayPopupsUntilCenterOpens()
    }
    const module = standsAlone ? row.moduleName : UIDefine.ActivityCenter
    if (serial) ModuleMgr.syncOpenModule(module, true, start)
    else ModuleMgr.openModule(module, true, start)
  }

  static closeActivity(id: number, serial = false): void {
    const row = ActivityConfig.inst.getTypeData(id, false)
    if (!row) return
    if (serial) ModuleMgr.syncCloseModule(row.moduleName)
    else ModuleMgr.closeModule(row.moduleName)
  }

  static loadActivityIcon(activityId: number): void {
    MVCMgr.facade.sendNotification(MainNotes.LOAD_ACTIVITY_ICON, { activityId })
  }

  static removeActivityIcon(activityId: number): void {
    MVCMgr.facade.sendNotification(MainNotes.REMOVE_ACTIVITY_ICON, { activityId })
  }

  static getActivityData(id: number): ActivityInfo | undefined {
    return MVCMgr.activityProxy.getActivityData(id)
  }

  /** `bit` counts from 1. */
  static getActivityFlagBit(id: number, field = 'commIndex', bit = 1): boolean {
    return hasBit(activityRecord(id)?.[field], bit - 1)
  }

  static canGetReward(id: number): number {
    return MVCMgr.activityProxy.canGetReward(id)
  }

  static getCustomData(id: number): CustomData | undefined {
    return MVCMgr.activityProxy.getCustomData(id)
  }

  static setCustomData(id: number, data?: CustomData | null, notify = true): void {
    MVCMgr.activityProxy.setCustomData(id, data, notify)
  }

  /** Changes one value; the others stay. */
  static setCustomDataValue(id: number, values: CustomData, notify = true): void {
    ActivityMgr.setCustomData(id, Object.assign(ActivityMgr.getCustomData(id) ?? {}, values), notify)
  }
}

/** Popups wait until the center has opened or failed to open. Once it covers the lobby, none appear anyway. */
function delayPopupsUntilCenterOpens(): void {
  MVCMgr.activityProxy.activityCenterIsOpening = true
  ModuleMgr.afterOpening(UIDefine.ActivityCenter, () => {
    MVCMgr.activityProxy.activityCenterIsOpening = false
  })
}

declare module '#common/above' {
  interface Above {
    ActivityMgr: typeof ActivityMgr
  }
}
above.ActivityMgr = ActivityMgr
