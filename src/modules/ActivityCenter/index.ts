import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityCenterIcon } from '#modules/ActivityCenter/ActivityCenterIcon'

export function register(): void {
  ModuleMgr.registerIcon(UIDefine.ActivityCenter, ActivityCenterIcon)
}
