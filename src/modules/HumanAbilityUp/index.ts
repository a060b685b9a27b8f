/*
 * Registers a module whose window is the shared ability-up window, set up for the human role.
 */
import { GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { Rooms } from '#widgets/features/guide/AbilityUpWindow'
import { AbilityUpWindow } from '#widgets/features/guide/AbilityUpWindow'

class HumanAbilityUpWindow extends AbilityUpWindow {
  /**
   * The only thing this window adds to its base class: the role and the game mode that belong to
   * enterBtn.
   */
  protected readonly rooms: Rooms = { enterBtn: [RoleType.HUMAN, GameModeID.match5v1] }
}

class HumanAbilityUpModule extends OneWindowMediator(HumanAbilityUpWindow, 'UISkin', { showLoading: true }) {}

export const register = defineModule(UIDefine.HumanAbilityUp, HumanAbilityUpModule)
