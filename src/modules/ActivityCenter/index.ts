import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { ActivityCenterIcon } from '#modules/ActivityCenter/ActivityCenterIcon'
import type { CenterParams } from '#modules/ActivityCenter/ActivityCenterMainWindow'
import { ActivityCenterMediator } from '#modules/ActivityCenter/ActivityCenterMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    ActivityCenter: CenterParams
  }
}

export const register = defineModule(UIDefine.ActivityCenter, ActivityCenterMediator, ActivityCenterIcon)
