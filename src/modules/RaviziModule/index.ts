/*
 * Registers the mediator under the module's id, which lets `ModuleMgr` open the module by that id.
 */
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { RaviziMainDefine } from '#modules/RaviziModule/RaviziMainDefine'
import { RaviziModuleMediator } from '#modules/RaviziModule/RaviziModuleMediator'

export function register(): void {
  ModuleMgr.registerModule(RaviziMainDefine.RaviziModule, RaviziModuleMediator)
}
