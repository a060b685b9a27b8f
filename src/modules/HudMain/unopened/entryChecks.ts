/** Checks that no control of the lobby asks for at present. What leads into a room asks `CreateRoomRule`. */
import { ActivityId, BoxScreen, GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { dayNumber, isDayWithin, isMarkedToday } from '#common/serverDays'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { BOX_SLOTS } from '#models/vo/userRecords'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'

/** Without a free slot the player would lose the box of the next game. He is warned, unless he has turned the warning off for today. */
export function checkBoxFull(onGo: () => void): void {
  const { boxList } = GlobalValue.userInfo
  if (Object.keys(boxList).length < BOX_SLOTS || isMarkedToday('boxLimitNoPrompt')) onGo()
  else ModuleMgr.openModule(UIDefine.Box, true, { type: BoxScreen.LIMIT, cb: onGo })
}

/** Creates a room that starts matching by itself, if the player is a beginner with only one ghost. Returns whether it did. */
export function checkGhostEnter(): boolean {
  const { userInfo } = GlobalValue
  const ghosts = MVCMgr.roleProxy.getRoleListByType(RoleType.GHOST, TypeDefine.USE_TYPE_HAS_ROLE)
  if (ghosts.length !== 1 || userInfo.getModeData(GameModeID.free).ghostGameCnt >= GlobalDefine.ghostPlayerMatchCnt) return false
  MatchHandler.instance.createTeamRoom(RoleType.GHOST, GameModeID.match5v1, -1, -1, { clientData: { matchUserId: userInfo.userID } })
  return true
}

/** The current phase of the closed test; 0: none. */
export function getCurNeicePhase(): number {
  const phases: Record<string, { startTime: number; endTime: number }> =
    ActivityConfig.inst.getTypeData(ActivityId.TestPhases)?.activityRuleArg?.neiCeTime ?? {}
  const current = Object.entries(phases).find(([, phase]) => isDayWithin(dayNumber(), phase))
  return Number(current?.[0] ?? 0)
}
