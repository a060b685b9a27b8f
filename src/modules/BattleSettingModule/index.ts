import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { BattleSettingMediator } from '#modules/BattleSettingModule/BattleSettingMediator'

export function register(): void {
  ModuleMgr.registerModule(UIDefine.BattleSettingModule, BattleSettingMediator)
}
