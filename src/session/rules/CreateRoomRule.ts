import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { PingMgr } from '#net/PingMgr'
import { now } from '#platform/engine/time'
import { askSure } from '#session/askSure'
import type { RoomOptions } from '#session/handlers/MatchHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'

const { BATTLE_TYPE_NORMAL, BATTLE_TYPE_ATGUIDE, BATTLE_TYPE_TRY_TO_PLAY, BATTLE_TYPE_BATTLE_GROUND, BATTLE_TYPE_BATTLE_HUNTING } = TypeDefine

const DOUBLE_TAP_MS = 1000
/** For this activity a new room is always created, also if the player's present room has the same mode. */
const OWN_ROOM_ACTIVITY = 12
const LEAVE_AND_GO = '是否离开并前往？'

/** Creates a room for the player. All buttons of the lobby that do so use it. */
export class CreateRoomRule {
  private static _inst: CreateRoomRule | undefined
  private lastOpenTime = 0

  static get inst(): CreateRoomRule {
    CreateRoomRule._inst ??= new CreateRoomRule()
    return CreateRoomRule._inst
  }

  /** If the player still has a seat in such a room, returns to it. If he has one in another room, asks before leaving that. */
  openRoomWin(camp: RoleType, mode: GameModeID, roleID = -1, skinID = -1, params?: RoomOptions | null): void {
    if (now() - this.lastOpenTime < DOUBLE_TAP_MS) return
    this.lastOpenTime = now()
    const open = () => this.openRoom(camp, mode, roleID, skinID, params)
    const room = MVCMgr.roomProxy
    if (!room.pauseRoom) {
      open()
      return
    }
    if (params?.battleType === BATTLE_TYPE_ATGUIDE) GlobalValue.roomBackIsOpenSelectMode = false
    const question = this.questionBeforeLeaving(camp, mode, params ?? {})
    if (question) askSure(`你当前已在${this.getModeName(room.battleType, room.mode, room.camp)}房间\n${question}`, open)
    else MatchHandler.instance.backRoom()
  }

  /** null: the player's present room is of the wanted kind. */
  private questionBeforeLeaving(camp: RoleType, mode: GameModeID, { battleType = BATTLE_TYPE_NORMAL, clientData }: RoomOptions): string | null {
    const room = MVCMgr.roomProxy
    const name = this.getModeName(battleType, mode, camp)
    const sameType = room.battleType === battleType
    if (battleType === BATTLE_TYPE_TRY_TO_PLAY) return '是否退出并进入试玩？'
    if (battleType === BATTLE_TYPE_BATTLE_GROUND || battleType === BATTLE_TYPE_BATTLE_HUNTING) return sameType ? null : `是否退出并进入${name}？`
    if (battleType !== BATTLE_TYPE_NORMAL || clientData?.activityID === OWN_ROOM_ACTIVITY) return LEAVE_AND_GO
    // A custom room holds both camps.
    const isSame = sameType && room.mode === mode && (mode === GameModeID.customRoom || room.camp === camp)
    return isSame ? null : `是否退出并进入${name}房间？`
  }

  /** If the player has no role of that camp yet, shows how to get one instead. */
  openRoom(camp: RoleType, mode: GameModeID, roleID = -1, skinID = -1, params?: RoomOptions | null): void {
    if (PingMgr.instance.checkPing()) PingMgr.instance.startPingCollect()
    if (camp !== RoleType.HUMAN && camp !== RoleType.GHOST) return
    const request = () => MatchHandler.instance.createTeamRoom(camp, mode, roleID, skinID, params)
    if (params?.battleType === BATTLE_TYPE_TRY_TO_PLAY) request()
    else if (camp === RoleType.HUMAN) enterAsHuman(request)
    else enterAsGhost(mode, request)
  }

  /** A free game, in the camp that was played last on this device. */
  openRoomByLastRole(): void {
    const { userInfo } = GlobalValue
    if (LocalStorageMgr.instance.getLastRoleType() === RoleType.HUMAN) this.openRoomWin(RoleType.HUMAN, GameModeID.free)
    else if (!userInfo.isNewPlayer() && userInfo.isGhostGuide()) ModuleMgr.openModule(UIDefine.GetHongYueModule, false)
    else this.openRoomWin(RoleType.GHOST, GameModeID.free)
  }

  /** "" for a mode without a name of its own. */
  getModeName(battleType: number, mode: GameModeID, camp: RoleType): string {
    if (battleType === BATTLE_TYPE_BATTLE_GROUND) return '菁英选拔'
    if (battleType === BATTLE_TYPE_BATTLE_HUNTING) return '幽分狩猎'
    if (mode === GameModeID.customRoom) return '自定义'
    if (mode === GameModeID.match5v1) return camp === RoleType.HUMAN ? '5v1段位赛五行者' : '5v1段位赛审判者'
    if (mode === GameModeID.free) return camp === RoleType.HUMAN ? '5v1自由赛五行者' : '5v1自由赛审判者'
    return ''
  }
}

function enterAsHuman(request: () => void): void {
  const { userInfo } = GlobalValue
  const tutorialFirst = userInfo.isGhostGuide() && !userInfo.isHumanFirstGuide
  if (countOwnedRoles(RoleType.HUMAN) === 0 || tutorialFirst) ModuleMgr.openModule(UIDefine.NoHuman, false, { type: 0 })
  else request()
}

function enterAsGhost(mode: GameModeID, request: () => void): void {
  const { userInfo } = GlobalValue
  const ghosts = countOwnedRoles(RoleType.GHOST)
  const isBeginner = ghosts === 1 && userInfo.getModeData(GameModeID.free).ghostGameCnt < GlobalDefine.ghostPlayerMatchCnt
  if (ghosts === 0 || (userInfo.isHumanFirstGuide && userInfo.isNewPlayer())) ModuleMgr.openModule(UIDefine.NoGhost)
  else if (userInfo.isHumanFirstGuide && userInfo.isGhostGuide()) ModuleMgr.openModule(UIDefine.GetHongYueModule, false)
  else if (mode === GameModeID.free && isBeginner) matchBeginner()
  else request()
}

/** Matches at once, because a player with only one role has nothing to choose in the room. */
function matchBeginner(): void {
  MatchHandler.instance.createTeamRoom(RoleType.GHOST, GameModeID.match5v1, -1, -1, { clientData: { matchUserId: GlobalValue.userInfo.userID } })
}

function countOwnedRoles(camp: RoleType): number {
  return MVCMgr.roleProxy.getRoleListByType(camp, TypeDefine.USE_TYPE_HAS_ROLE).length
}
