import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { AdvancedTestIcon } from '#modules/AdvancedTest/AdvancedTestIcon'
import type { AdvancedTestParams } from '#modules/AdvancedTest/AdvancedTestWindow'
import { AdvancedTestWindow } from '#modules/AdvancedTest/AdvancedTestWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    AdvancedTest: AdvancedTestParams
  }
}

class AdvancedTestMediator extends OneWindowMediator<AdvancedTestParams>(AdvancedTestWindow, 'MainUI') {}

export const register = defineModule(UIDefine.AdvancedTest, AdvancedTestMediator, AdvancedTestIcon)
