/** Opens the screen that follows a battle, and then closes those of the battle, so that the screen is never empty. */
import { above } from '#common/above'
import { AUDIENCE_TYPE, ChatingType, GameModeID, PersonalTabType, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { closeIfOpen } from '#session/closeIfOpen'
import { MatchHandler } from '#session/handlers/MatchHandler'

/** Body of `EXIT_BATTLE`. */
export interface BattleExit {
  /** After a tutorial: a real room of this camp follows. */
  guideExit?: RoleType
  battleType?: number
  battleMode?: GameModeID
  /** After a battle in which a role or skin was tried. */
  roleID?: number
  skinID?: number
}

const MODES_OF_SECOND_TAB: readonly (GameModeID | undefined)[] = [GameModeID.battleground, GameModeID.customRoom, GameModeID.hunting]

/** The tab of the profile that lists the player's battles of this mode. */
export function recordTabOf(mode: GameModeID | undefined): PersonalTabType {
  return MODES_OF_SECOND_TAB.includes(mode) ? PersonalTabType.Record2 : PersonalTabType.Record
}

/** The screen from which each kind of spectator came. */
const spectatorScreens: Partial<Record<AUDIENCE_TYPE, (exit: BattleExit) => void>> = {
  [AUDIENCE_TYPE.FRIEND]: () => ModuleMgr.syncOpenModule(UIDefine.Friend),
  [AUDIENCE_TYPE.TV]: () => ModuleMgr.syncOpenModule(UIDefine.TvModule),
  [AUDIENCE_TYPE.CHAT_WIN]: () => openLobby().syncOpenModule(UIDefine.Chating, true, { type: ChatingType.WinChannel }),
  [AUDIENCE_TYPE.RECORD]: ({ battleMode }) => {
    ModuleMgr.syncOpenModule(UIDefine.PersonalSet, false, { type: recordTabOf(battleMode), videoID: null })
  },
}

/** Commentators and spectators of a custom room have a seat in the room, like its players. */
export function watchesFromRoom(): boolean {
  return GlobalValue.audienceType === AUDIENCE_TYPE.COMMENTATOR || GlobalValue.audienceType === AUDIENCE_TYPE.CUSTOM_AUDIENCE
}

export function leaveBattle(exit: BattleExit): void {
  const { isAudience, exitBattleOpen } = GlobalValue
  // Valid for one battle only, however that ends.
  GlobalValue.exitBattleOpen = null
  if (exit.guideExit) openFirstRoom(exit.guideExit)
  else if (isAudience && !watchesFromRoom()) leaveWatching(exit)
  else if (exit.battleType === TypeDefine.BATTLE_TYPE_TRY_TO_PLAY) leaveTrial(exit, exitBattleOpen)
  else if (MatchHandler.instance.isConnected()) returnToRoom(exit)
  else returnToLobby(exit)
}

function openFirstRoom(camp: RoleType): void {
  const extra = { clientData: { matchUserId: GlobalValue.userInfo.userID } }
  const onCreated = ({ code }: { code?: number }) => {
    // If only the answer was lost, the room exists and the match starts.
    const hasFailed = !!code && !GlobalValue.userInfo.isInBattle
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_NEXT_CREATE_ROMM, { result: hasFailed ? 0 : 1 })
    if (hasFailed) openLobby().syncDisposeModule(UIDefine.BattleModule)
    else if (!code) ModuleMgr.disposeModule(UIDefine.BattleModule)
  }
  MatchHandler.instance.createTeamRoom(camp, GameModeID.match5v1, -1, -1, extra, true, onCreated, false)
}

function leaveWatching(exit: BattleExit): void {
  const open = GlobalValue.audienceType && spectatorScreens[GlobalValue.audienceType]
  if (!open) return
  open(exit)
  for (const id of screensOfBattle(exit)) ModuleMgr.syncDisposeModule(id)
  // Lobby and room start their music themselves. Other screens have none.
  above.SoundMgr?.instance.playLobbyMusic()
}

/** `origin`: the screen from which the trial was started; null: the role book. */
function leaveTrial({ roleID, skinID }: BattleExit, origin: typeof GlobalValue.exitBattleOpen): void {
  // Its room is gone, and invitations would go there.
  MVCMgr.roomProxy.clearRoomData()
  if (!roleID || !skinID) openLobby()
  else if (origin) ModuleMgr.syncOpenModule(origin.moduleName, true, origin.startUpParams)
  else ModuleMgr.syncOpenModule(UIDefine.RoleBook, true, { type: 0, roleID, skinID })
  ModuleMgr.syncDisposeModule(UIDefine.BattleModule)
  above.SoundMgr?.instance.playLobbyMusic()
}

/** The match handler opens the room's screens itself, in the same step, right after the callback. */
function returnToRoom(exit: BattleExit): void {
  // Leaving that room leads to the mode selection, except for a new ghost, whose first rooms come from the lobby and match by themselves.
  GlobalValue.roomBackIsOpenSelectMode = true
  MatchHandler.instance.getTeamRoomInfo(({ code, roomInfo }) => {
    // After a match that was never shown, the room's old screen is still open.
    closeIfOpen(UIDefine.RoomModule)
    const isNewGhost = GlobalValue.userInfo.getModeData(GameModeID.free).ghostGameCnt <= 1
    const isPlainGhostRoom = roomInfo?.camp === RoleType.GHOST && roomInfo.battleType === TypeDefine.BATTLE_TYPE_NORMAL
    if (code || (isNewGhost && isPlainGhostRoom)) GlobalValue.roomBackIsOpenSelectMode = false
    if (code) returnToLobby(exit)
    else for (const id of screensOfBattle(exit)) ModuleMgr.disposeModule(id)
  })
}

function returnToLobby(exit: BattleExit): void {
  openLobby()
  for (const id of screensOfBattle(exit)) ModuleMgr.syncDisposeModule(id)
}

function openLobby(): typeof ModuleMgr {
  return ModuleMgr.syncOpenModule(UIDefine.HudMain)
}

function screensOfBattle({ battleType }: BattleExit): string[] {
  return [UIDefine.BattleModule, battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING ? UIDefine.HuttingSettlement : UIDefine.Settlement]
}
