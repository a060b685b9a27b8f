import { UIDefine } from '#common/define/UIDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { FirstChargeIcon } from '#modules/FirstCharge/FirstChargeIcon'

export function register(): void {
  ActivityMgr.registerActivity(UIDefine.FirstCharge, FirstChargeIcon)
}
