/*
 * Registers one icon class under the module's name, and sets up nothing else.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { NewYearIcon } from '#modules/NewYear/NewYearIcon'

export function register(): void {
  ModuleMgr.registerIcon(UIDefine.NewYear, NewYearIcon)
}
