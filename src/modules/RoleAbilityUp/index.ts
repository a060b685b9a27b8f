/*
 * Registers a one-window module that reuses AbilityUpWindow and supplies it with its table of
 * rooms.
 */
import { GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { Rooms } from '#widgets/features/guide/AbilityUpWindow'
import { AbilityUpWindow } from '#widgets/features/guide/AbilityUpWindow'

class RoleAbilityUpWindow extends AbilityUpWindow {
  /**
   * Each key names a button, and each pair gives the camp and the game mode for it; both buttons
   * use the free mode.
   */
  protected readonly rooms: Rooms = { fiveBtn: [RoleType.HUMAN, GameModeID.free], ghostBtn: [RoleType.GHOST, GameModeID.free] }
}

class RoleAbilityUpModule extends OneWindowMediator(RoleAbilityUpWindow, 'UISkin', { showLoading: true }) {}

export const register = defineModule(UIDefine.RoleAbilityUp, RoleAbilityUpModule)
