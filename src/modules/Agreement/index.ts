import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { AgreementModuleMediator } from '#modules/Agreement/AgreementModuleMediator'

export function register(): void {
  ModuleMgr.registerModule(UIDefine.Agreement, AgreementModuleMediator)
}
