import { UIDefine } from '#common/define/UIDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { Activity3Icon } from '#modules/Activity3/Activity3Icon'

export function register(): void {
  ActivityMgr.registerActivity(UIDefine.Activity3, Activity3Icon)
}
