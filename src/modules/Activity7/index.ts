import { UIDefine } from '#common/define/UIDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { Activity7Icon } from '#modules/Activity7/Activity7Icon'

export function register(): void {
  ActivityMgr.registerActivity(UIDefine.Activity7, Activity7Icon)
}
