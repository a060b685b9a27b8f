import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'

/** Longer than a toast. */
export const TOAST_MS = 2200

/** Closes the modules and alerts above the lobby, and drops the popups that wait for their turn. */
export function closeScreens(): void {
  ModuleMgr.disposeAllModule([UIDefine.HudMain])
  GameTextTipsMgr.getInstance().clearAllAlert()
  GameTextTipsMgr.getInstance().closeFrameTimeoutAlert()
  MVCMgr.delayProxy.delDelayNoticeByState('STATE_NORMAL')
}
