/*
 * Defines the StoreRolePanel module with a mediator made from its window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreRolePanelWindow } from '#modules/StoreRolePanel/StoreRolePanelWindow'
import type { StoreTabParams } from '#widgets/features/shop/StoreDefine'
import { StoreTabMediator } from '#widgets/features/shop/StoreTabMediator'

/**
 * Declares the start parameters in the shared interface, where the type checker merges them with
 * other modules' entries.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreRolePanel: StoreTabParams
  }
}

class StoreRolePanelMediator extends StoreTabMediator(StoreRolePanelWindow) {}

export const register = defineModule(UIDefine.StoreRolePanel, StoreRolePanelMediator)
