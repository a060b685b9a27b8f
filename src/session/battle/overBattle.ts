/** What the player has opened over a battle doesn't outlast it, and its results don't outlast the beginning of the next one. */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { resetRootTouches } from '#framework/ui/rootTouches'
import { closeIfOpen } from '#session/closeIfOpen'

export const OPENED_IN_BATTLES = [
  UIDefine.BattleSettingModule,
  UIDefine.GameRuleModule,
  UIDefine.PersonalInfo,
  UIDefine.Gift,
  UIDefine.Complain,
  UIDefine.NoKillGuide,
]
/** Screens that show the result of a battle. */
export const RESULT_SCREENS = [
  UIDefine.BattleTitle,
  UIDefine.Evaluate,
  UIDefine.DanUpdate,
  UIDefine.Settlement,
  UIDefine.GameoverAnim,
  UIDefine.HuttingSettlement,
]

export function closeOverBattle(): void {
  closeIfOpen(...OPENED_IN_BATTLES)
}

/** The battle is over, at least for this player. A later end, that of the whole match, leaves alone what he has opened from his results. */
export function beginSettlement(): void {
  if (GlobalValue.isInSettlement) return
  closeOverBattle()
  GlobalValue.isInSettlement = true
  // Buttons that are made from now on need the root's touches.
  resetRootTouches()
}

/** The queue first, or closing a screen would open the next one. */
export function dropResults(): void {
  MVCMgr.delayProxy.delDelayNoticeByState('STATE_SETTLEMENT')
  closeIfOpen(...RESULT_SCREENS)
}
