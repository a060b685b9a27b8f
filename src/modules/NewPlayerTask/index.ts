import { UIDefine } from '#common/define/UIDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { NewPlayerTaskIcon } from '#modules/NewPlayerTask/NewPlayerTaskIcon'

export function register(): void {
  ActivityMgr.registerActivity(UIDefine.NewPlayerTask, NewPlayerTaskIcon)
}
