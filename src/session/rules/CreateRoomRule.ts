import { ActivityId, GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { askSure } from '#framework/ui/alerts'
import { Debounce } from '#framework/ui/Debounce'
import { Toasts } from '#framework/ui/Toasts'
import { PingMgr } from '#net/PingMgr'
import type { Reply } from '#net/reply'
import { isGhostLessonOver } from '#session/guide/tutorials'
import type { RoomOptions } from '#session/handlers/MatchHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ModeConfig } from '#tables/readers/ModeConfig'

const { BATTLE_TYPE_NORMAL, BATTLE_TYPE_ATGUIDE, BATTLE_TYPE_TRY_TO_PLAY, BATTLE_TYPE_BATTLE_GROUND, BATTLE_TYPE_BATTLE_HUNTING } = TypeDefine

const DOUBLE_TAP_MS = 1000
const LEAVE_AND_GO = '是否离开并前往？'

/** Creates a room for the player. Whatever leads into a match uses it, so that the same is asked everywhere. */
export class CreateRoomRule {
  private static _inst: CreateRoomRule | undefined
  private readonly debounce = new Debounce(DOUBLE_TAP_MS)

  static get inst(): CreateRoomRule {
    CreateRoomRule._inst ??= new CreateRoomRule()
    return CreateRoomRule._inst
  }

  /** `goToRoom` for buttons that can be tapped again. -1 for role or skin: the server chooses it. */
  openRoomWin(camp: RoleType, mode: GameModeID, roleID = -1, skinID = -1, params?: RoomOptions | null): void {
    if (this.debounce.accepts()) this.goToRoom(camp, mode, roleID, skinID, params)
  }

  /** If the player still has a seat in such a room, returns to it. If he has one in another room, asks before leaving that, unless it is open and he is alone there. */
  goToRoom(camp: RoleType, wantedMode: GameModeID, roleID = -1, skinID = -1, params?: RoomOptions | null): void {
    const mode = unlockedMode(wantedMode, params)
    const open = () => this.openRoom(camp, mode, roleID, skinID, params)
    const room = MVCMgr.roomProxy
    // An activity that somebody has shared in the chat also opens over the room's screen.
    if (!room.pauseRoom && !room.hasCompany) {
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
    // For that activity a new room is always created, also if the player's present one has the same mode.
    if (battleType !== BATTLE_TYPE_NORMAL || clientData?.activityID === ActivityId.SeasonSkin) return LEAVE_AND_GO
    // A custom room holds both camps.
    const isSame = sameType && room.mode === mode && (mode === GameModeID.customRoom || room.camp === camp)
    return isSame ? null : `是否退出并进入${name}房间？`
  }

  /**
   * Returns whether the room is asked for. If the player can't play that camp yet, the way to it is shown instead. `onReply` gets the server's answer, and
   * then has to tell the player about a refusal.
   */
  openRoom(camp: RoleType, mode: GameModeID, roleID = -1, skinID = -1, params?: RoomOptions | null, onReply?: (reply: Reply) => void): boolean {
    const isAsked = this.askForRoom(camp, mode, roleID, skinID, params, onReply)
    // Not before that, because a new measurement forgets the results, without which a good network would count as bad.
    if (PingMgr.instance.checkPing()) PingMgr.instance.startPingCollect()
    return isAsked
  }

  private askForRoom(
    camp: RoleType,
    mode: GameModeID,
    roleID: number,
    skinID: number,
    params: RoomOptions | null | undefined,
    onReply: ((reply: Reply) => void) | undefined,
  ): boolean {
    if (camp !== RoleType.HUMAN && camp !== RoleType.GHOST) return false
    const isTryOut = params?.battleType === BATTLE_TYPE_TRY_TO_PLAY
    if (!isTryOut && !this.checkCanPlay(camp, params?.battleType === BATTLE_TYPE_ATGUIDE)) return false
    const match = MatchHandler.instance
    const openMode = unlockedMode(mode, params)
    if (!isTryOut && camp === RoleType.GHOST && openMode === GameModeID.free && hasOnlyFirstGhost()) {
      // He has nothing to choose in the room, so it matches at once.
      const options = { clientData: { matchUserId: GlobalValue.userInfo.userID } }
      match.createTeamRoom(camp, GameModeID.match5v1, -1, -1, options, true, onReply)
    } else match.createTeamRoom(camp, openMode, roleID, skinID, params, true, onReply)
    return true
  }

  /**
   * Whether the player has a role of that camp and has done its lesson. If not, the screen opens that leads there. The room of a trial is asked for as a
   * human's also when he plays the ghost in it, so `isForTrial` lets pass who has begun as the ghost.
   */
  checkCanPlay(camp: RoleType, isForTrial = false): boolean {
    const { userInfo } = GlobalValue
    const isOwned = MVCMgr.roleProxy.ownsRoleOf(camp)
    if (camp === RoleType.HUMAN) {
      if (!isOwned || (!userInfo.isHumanFirstGuide && userInfo.isGhostGuide())) ModuleMgr.openModule(UIDefine.NoHuman, false, { type: 0 })
      else if (isForTrial || !userInfo.isHumanLessonLeft) return true
      // The invitation has no way out of its own, so a room closes it, and who has only missed a button is asked first.
      else if (ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) Toasts.show('请先离开房间，学会五行者的玩法')
      else askSure('你当前还没上手过五行者\n是否前往五行者新手教学？', () => ModuleMgr.openModule(UIDefine.HumanGoal, false))
    } else if (!isOwned || (userInfo.isHumanFirstGuide && userInfo.isNewPlayer())) ModuleMgr.openModule(UIDefine.NoGhost)
    else if (userInfo.isHumanFirstGuide && userInfo.isGhostGuide() && !isGhostLessonOver()) ModuleMgr.openModule(UIDefine.GetHongYueModule, false)
    else return true
    return false
  }

  /** A free game, in the camp that was played last on this device, or the ghost's as long as the player hasn't learnt the humans'. */
  openRoomByLastRole(): void {
    const wasHuman = LocalStorageMgr.instance.getLastRoleType() === RoleType.HUMAN
    if (wasHuman && !GlobalValue.userInfo.isHumanLessonLeft) this.openRoomWin(RoleType.HUMAN, GameModeID.free)
    else if (this.checkCanPlay(RoleType.GHOST)) this.openRoomWin(RoleType.GHOST, GameModeID.free)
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

/** Popups for beginners, invitations and activities ask for ranked rooms. As long as ranked games are locked, they lead to a free one. */
function unlockedMode(mode: GameModeID, options: RoomOptions | null | undefined): GameModeID {
  const { battleType = BATTLE_TYPE_NORMAL, clientData } = options ?? {}
  const isRanked = mode === GameModeID.match5v1 && battleType === BATTLE_TYPE_NORMAL && !clientData?.matchUserId
  return isRanked && ModeConfig.inst.getTypeData(mode, false)?.checkModeIsOpenByDan() === false ? GameModeID.free : mode
}

function hasOnlyFirstGhost(): boolean {
  const { ghostGameCnt } = GlobalValue.userInfo.getModeData(GameModeID.free)
  const ghosts = MVCMgr.roleProxy.getGhostRoleList(TypeDefine.USE_TYPE_HAS_ROLE)
  return ghosts.length === 1 && ghostGameCnt < GlobalDefine.ghostPlayerMatchCnt
}
