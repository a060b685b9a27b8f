import { above } from '#common/above'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { ModuleMgr } from '#framework/module/ModuleMgr'

/** Where a title or a customization can be obtained: one of the three fields is set. */
export interface WayToGet {
  module?: string
  activity?: number
  /** A page of the shop. */
  shop?: number
  params?: Record<string, unknown>
}

export function goToGet(way: WayToGet | null | undefined): void {
  if (way?.module) ModuleMgr.openModule(way.module, true, way.params)
  else if (way?.activity) above.ActivityMgr?.openActivity(way.activity, way.params)
  else if (way?.shop) ModuleMgr.openModule(UIDefine.Store, true, { ...way.params, gotoPage: way.shop })
  else Log.w('未能处理 go2GetArgs', way)
}
