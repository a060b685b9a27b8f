/*
 * Defines the `HasEquipTips` module, whose mediator opens a single window. `StartRecords` and the
 * mediator use the same parameter type, so a change to how the window is opened has to fit both.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { HasEquipTipsOpenParams } from '#modules/HasEquipTips/HasEquipTipsWindow'
import { HasEquipTipsWindow } from '#modules/HasEquipTips/HasEquipTipsWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    HasEquipTips: HasEquipTipsOpenParams
  }
}

class HasEquipTipsMediator extends OneWindowMediator<HasEquipTipsOpenParams>(HasEquipTipsWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.HasEquipTips, HasEquipTipsMediator)
