import { GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'
import { lastCamp } from '#widgets/features/roles/roleFacts'

/** A player who has played more free games than this in one camp isn't pointed to the other one. */
const MAX_GUIDED_GAMES = 2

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

/** The camp in which the player should win stars to unlock a mode. Where either camp counts, he isn't sent to the humans before he has learnt to play them. */
export function campToRaise({ condition }: SelectModeTypeData): RoleType {
  if (condition?.humanStar !== undefined) return RoleType.HUMAN
  if (condition?.ghostStar !== undefined) return RoleType.GHOST
  const { userInfo } = GlobalValue
  const { humanStar, ghostStar } = userInfo.getModeData(GameModeID.free)
  return humanStar >= ghostStar && !userInfo.isHumanLessonLeft ? RoleType.HUMAN : RoleType.GHOST
}

/** The camp that the finger points a beginner to: the one that he learnt second. null for other players. */
export function campToTry({ modeId }: SelectModeTypeData): RoleType | null {
  const { userInfo } = GlobalValue
  const { humanGameCnt, ghostGameCnt } = userInfo.getModeData(GameModeID.free)
  if (modeId !== GameModeID.free || userInfo.isHumanGuideStep() || userInfo.isGhostGuide() || userInfo.isHumanLessonLeft) return null
  if (humanGameCnt > MAX_GUIDED_GAMES || ghostGameCnt > MAX_GUIDED_GAMES) return null
  return userInfo.isHumanFirstGuide ? RoleType.GHOST : RoleType.HUMAN
}

/** The camp of the room that the enter button opens; null: it opens the gym. */
export function campToEnter({ modeId }: SelectModeTypeData): RoleType | null {
  if (modeId === GameModeID.battleground) return RoleType.HUMAN
  if (modeId === GameModeID.hunting) return RoleType.GHOST
  if (modeId !== GameModeID.customRoom) return null
  const last = lastCamp()
  const other = last === RoleType.HUMAN ? RoleType.GHOST : RoleType.HUMAN
  const { roleProxy } = MVCMgr
  return !roleProxy.ownsRoleOf(last) && roleProxy.ownsRoleOf(other) ? other : last
}
