import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityCenterIcon } from '#modules/ActivityCenter/ActivityCenterIcon'
import type { CenterParams } from '#modules/ActivityCenter/ActivityCenterMainWindow'
import { ActivityCenterMediator } from '#modules/ActivityCenter/ActivityCenterMediator'
import { NewYearIcon } from '#modules/ActivityCenter/NewYearIcon'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ActivityCenter: CenterParams
  }
}

const registerCenter = defineModule(UIDefine.ActivityCenter, ActivityCenterMediator, ActivityCenterIcon)

export function register(): void {
  registerCenter()
  ModuleMgr.registerIcon(UIDefine.NewYear, NewYearIcon)
}
