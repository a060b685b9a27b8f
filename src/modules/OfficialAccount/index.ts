import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { OfficialAccountMediator } from '#modules/OfficialAccount/OfficialAccountMediator'

export function register(): void {
  ModuleMgr.registerModule(UIDefine.OfficialAccount, OfficialAccountMediator)
}
