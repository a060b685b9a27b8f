/*
 * Registers the module whose single window is `EquipUpWindow`, made from the component `MainUI`,
 * and adds its start parameters to `StartRecords` so that openings are checked against their type.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { EquipUpOpenParams } from '#modules/EquipUp/EquipUpWindow'
import { EquipUpWindow } from '#modules/EquipUp/EquipUpWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    EquipUp: EquipUpOpenParams
  }
}

class EquipUpMediator extends OneWindowMediator<EquipUpOpenParams>(EquipUpWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.EquipUp, EquipUpMediator)
