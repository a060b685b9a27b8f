/*
 * Registers a one-window module that hands the role's type row to the skill window; the mediator
 * adds nothing of its own to what OneWindowMediator makes from the window class and its options.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { RoleSkillDescParams } from '#modules/RoleSkillDesc/RoleSkillWindow'
import { RoleSkillWindow } from '#modules/RoleSkillDesc/RoleSkillWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    RoleSkillDesc: RoleSkillDescParams
  }
}

class RoleSkillMediator extends OneWindowMediator<RoleSkillDescParams>(RoleSkillWindow, 'SkinDescWin', { showLoading: true }) {}

export const register = defineModule(UIDefine.RoleSkillDesc, RoleSkillMediator)
