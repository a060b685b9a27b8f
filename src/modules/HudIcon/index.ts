/*
 * Registers the icon that announces modes and maps under `UIDefine.HudIcon`.
 */
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { HudModeOrMapIcon } from '#modules/HudIcon/HudModeOrMapIcon'

export function register(): void {
  ModuleMgr.registerIcon(UIDefine.HudIcon, HudModeOrMapIcon)
}
