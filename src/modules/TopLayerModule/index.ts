/*
 * Ties the module's id to its mediator, so that `ModuleMgr` can start it.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { TopLayerMediator } from '#modules/TopLayerModule/TopLayerMediator'

export function register(): void {
  ModuleMgr.registerModule(UIDefine.TopLayerModule, TopLayerMediator)
}
