import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'

/** Free games in a camp after which nobody needs to be shown the other one. */
const GUIDED_GAMES = 2

/** Pages of "openC". */
export enum OpenState {
  Locked,
  OutOfTime,
  Open,
}

export function openStateOf(entry: SelectModeTypeData): OpenState {
  if (!entry.checkModeIsOpen()) return OpenState.Locked
  return entry.checkOpenTime() ? OpenState.Open : OpenState.OutOfTime
}

/** The player chooses the camp. */
export function hasTwoCamps({ modeId }: SelectModeTypeData): boolean {
  return modeId === GameModeID.match5v1 || modeId === GameModeID.free
}

/** The camp whose stars bring the player nearest to a locked mode. */
export function campToRaise({ condition }: SelectModeTypeData): RoleType {
  if (condition?.humanStar !== undefined) return RoleType.HUMAN
  if (condition?.ghostStar !== undefined) return RoleType.GHOST
  const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
  return humanStar >= ghostStar ? RoleType.HUMAN : RoleType.GHOST
}

/** The camp that a beginner has learnt second; null for everybody else. */
export function campToTry({ modeId }: SelectModeTypeData): RoleType | null {
  const { userInfo } = GlobalValue
  const { humanGameCnt, ghostGameCnt } = userInfo.getModeData(GameModeID.free)
  if (modeId !== GameModeID.free || userInfo.isHumanGuideStep() || userInfo.isGhostGuide()) return null
  if (humanGameCnt > GUIDED_GAMES || ghostGameCnt > GUIDED_GAMES) return null
  return userInfo.isHumanFirstGuide ? RoleType.GHOST : RoleType.HUMAN
}

/** The camp in which the one enter button leads into a room; null for the gym. */
export function campToEnter({ modeId }: SelectModeTypeData): RoleType | null {
  if (modeId === GameModeID.battleground) return RoleType.HUMAN
  if (modeId === GameModeID.hunting) return RoleType.GHOST
  if (modeId !== GameModeID.customRoom) return null
  const roleID = GlobalValue.userInfo.lastRoleId?.roleID
  const last = (roleID && RoleConfig.inst.getTypeData(roleID)?.type) || RoleType.HUMAN
  const other = last === RoleType.HUMAN ? RoleType.GHOST : RoleType.HUMAN
  const owns = (camp: RoleType) => MVCMgr.roleProxy.getRoleListByType(camp, TypeDefine.USE_TYPE_HAS_ROLE).length > 0
  return !owns(last) && owns(other) ? other : last
}
