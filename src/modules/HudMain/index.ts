/*
 * Registers the lobby's mediator under `UIDefine.HudMain`, the key by which `ModuleMgr` opens it.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { HudMainMediator } from '#modules/HudMain/HudMainMediator'

export function register(): void {
  ModuleMgr.registerModule(UIDefine.HudMain, HudMainMediator)
}
