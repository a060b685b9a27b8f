/*
 * Registers a one-window module that hands its start params to the dialog; the mediator adds
 * nothing of its own to what OneWindowMediator makes from the window class, the 'MainUI' item and
 * the loading option.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { RoleEquipSoltOpenParams } from '#modules/RoleEquipSolt/RoleEquipSoltWindow'
import { RoleEquipSoltWindow } from '#modules/RoleEquipSolt/RoleEquipSoltWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    RoleEquipSolt: RoleEquipSoltOpenParams
  }
}

class RoleEquipSoltMediator extends OneWindowMediator<RoleEquipSoltOpenParams>(RoleEquipSoltWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.RoleEquipSolt, RoleEquipSoltMediator)
