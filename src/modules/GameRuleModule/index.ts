import type { RoleType } from '#common/define/Enums'
import { ModuleRuleName } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { BattlegroundRuleWindow } from '#modules/GameRuleModule/BattlegroundRuleWindow'

interface GameRuleParams {
  /** Without one the rules of the standard game are shown, which are the same for both camps. */
  moduleName?: ModuleRuleName
  /** These two are sent, also by tables, but no window reads them. */
  showBg?: number
  roleType?: RoleType
}

declare module '#framework/module/startRecords' {
  interface StartRecords {
    GameRuleModule: GameRuleParams
  }
}

const PAGES = new Map<ModuleRuleName | undefined, string>([
  [ModuleRuleName.battleground, 'BattlegroundRule'],
  [ModuleRuleName.customRule, 'CustomRule'],
  [ModuleRuleName.TrainningRule, 'TrainningRule'],
  [ModuleRuleName.HuntingRule, 'BattleHuntingRule'],
])

class GameRuleMediator extends MyModuleMediator<GameRuleParams> {
  override startModule(params?: GameRuleParams, isPreload = false): void {
    super.startModule(params, isPreload)
    this.openModuleWindow(BattlegroundRuleWindow, PAGES.get(params?.moduleName) ?? 'UISkin', {
      showLoading: true,
      ready: () => this.dispatchModuleOpenComplete(),
    })
  }
}

export const register = defineModule(UIDefine.GameRuleModule, GameRuleMediator)
