/*
 * Registers the room's mediator and icon under one module name.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { RoomParams } from '#modules/RoomModule/RoomMainWindow'
import { RoomModuleMediator } from '#modules/RoomModule/RoomModuleMediator'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/**
 * Merged into the framework's interface by type only, so opening this module is checked against
 * RoomParams; nothing of it exists at run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    RoomModule: RoomParams
  }
}

class RoomModuleIcon extends BaseModuleIconMediator {}

export const register = defineModule(UIDefine.RoomModule, RoomModuleMediator, RoomModuleIcon)
