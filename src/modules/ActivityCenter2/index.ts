import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityCenter2Icon } from '#modules/ActivityCenter2/ActivityCenter2Icon'

export function register(): void {
  ModuleMgr.registerIcon(UIDefine.ActivityCenter2, ActivityCenter2Icon)
}
