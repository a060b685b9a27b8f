/** Questions that an entry of the lobby may ask before it starts a game. */
import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { daysSince, serverDigits } from '#modules/HudMain/serverDays'
import { storage } from '#platform/engine/storage'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'

const BOX_SLOTS = 4
export const TEST_ACTIVITY = 8

/** A player without a free slot would lose the box of the next game, and is told so unless he has asked not to be today. */
export function checkBoxFull(onGo: () => void): void {
  const { boxList, userID } = GlobalValue.userInfo
  const silencedAt = Number(storage.getItem(`boxLimitNoPrompt${userID}`))
  if (Object.keys(boxList).length < BOX_SLOTS || daysSince(silencedAt / 1000) === 0) onGo()
  else ModuleMgr.openModule(UIDefine.Box, true, { type: 1, cb: onGo })
}

/** true: a beginner with his one ghost has got a room that starts matching by itself. */
export function checkGhostEnter(): boolean {
  const { userInfo } = GlobalValue
  const ghosts = MVCMgr.roleProxy.getRoleListByType(RoleType.GHOST, TypeDefine.USE_TYPE_HAS_ROLE)
  if (ghosts.length !== 1 || userInfo.getModeData(GameModeID.free).ghostGameCnt >= GlobalDefine.ghostPlayerMatchCnt) return false
  MatchHandler.instance.createTeamRoom(RoleType.GHOST, GameModeID.match5v1, -1, -1, { clientData: { matchUserId: userInfo.userID } })
  return true
}

/** The phase of the closed test that today belongs to; 0: none. */
export function getCurNeicePhase(): number {
  const today = serverDigits('yyyyMMdd')
  const phases: Record<string, { startTime: number; endTime: number }> = ActivityConfig.inst.getTypeData(TEST_ACTIVITY)?.activityRuleArg?.neiCeTime ?? {}
  const current = Object.entries(phases).find(([, { startTime, endTime }]) => startTime <= today && today <= endTime)
  return Number(current?.[0] ?? 0)
}
