/*
 * Makes the debug window available as a module that can be opened over a battle, and hands the
 * makers of the tester's bar and the manager's menu to the session. `register` has to run before
 * the session calls those hooks.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { resetRootTouches } from '#framework/ui/rootTouches'
import { DebugBarUI } from '#modules/DebugModule/bars/DebugBarUI'
import { GmMenu } from '#modules/DebugModule/bars/GmMenu'
import type { DebugParams } from '#modules/DebugModule/DebugMainWindow'
import { DebugMainWindow } from '#modules/DebugModule/DebugMainWindow'
import { sessionHooks } from '#session/sessionHooks'
import { OverBattleMediator } from '#widgets/features/social/OverBattleMediator'

/**
 * Lets `openModule` callers pass `DebugParams` under this module's name with type checking.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    DebugModule: DebugParams
  }
}

class DebugModuleMediator extends OverBattleMediator<DebugParams> {
  override startModule(params?: DebugParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // For good, because its pages open further windows and then close this one.
    if (!isPreload) resetRootTouches()
    this.openOverBattle(DebugMainWindow, 'UISkin', true)
  }
}

const registerModule = defineModule(UIDefine.DebugModule, DebugModuleMediator)

export function register(): void {
  registerModule()
  // `create` names its class and not `this`, so it can be handed over unbound.
  sessionHooks.createDebugBar = DebugBarUI.create
  sessionHooks.createGmMenu = GmMenu.create
}
