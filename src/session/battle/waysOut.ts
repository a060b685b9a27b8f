/** Screens after a battle. The next screen opens before those of the battle close, so that there is always one. */
import { above } from '#common/above'
import { AUDIENCE_TYPE, ChatingType, GameModeID, PersonalTabType, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MatchHandler } from '#session/handlers/MatchHandler'

/** Body of `EXIT_BATTLE`. */
export interface BattleExit {
  /** A tutorial goes on with a real room of this camp. */
  guideExit?: RoleType
  battleType?: number
  battleMode?: GameModeID
  /** What was tried in a try-to-play battle. */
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

export function leaveBattle(exit: BattleExit): void {
  const { isAudience, audienceType, exitBattleOpen } = GlobalValue
  // `exitBattleOpen` holds for one battle, however that ends.
  GlobalValue.exitBattleOpen = null
  // Commentators and spectators of a custom room have a seat in the room, like its players.
  const hasSeat = audienceType === AUDIENCE_TYPE.COMMENTATOR || audienceType === AUDIENCE_TYPE.CUSTOM_AUDIENCE
  if (exit.guideExit) intoFirstRoom(exit.guideExit)
  else if (isAudience && !hasSeat) fromWatching(exit)
  else if (exit.battleType === TypeDefine.BATTLE_TYPE_TRY_TO_PLAY) fromTrial(exit, exitBattleOpen)
  else if (MatchHandler.instance.isConnected()) intoOwnRoom(exit)
  else intoLobby(exit)
}

function intoFirstRoom(camp: RoleType): void {
  const extra = { clientData: { matchUserId: GlobalValue.userInfo.userID } }
  const created = ({ code }: { code?: number }) => {
    // When only the answer was lost, the match starts nevertheless.
    const hasFailed = !!code && !GlobalValue.userInfo.isInBattle
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_NEXT_CREATE_ROMM, { result: hasFailed ? 0 : 1 })
    if (hasFailed) openLobby().syncDisposeModule(UIDefine.BattleModule)
    else if (!code) ModuleMgr.disposeModule(UIDefine.BattleModule)
  }
  MatchHandler.instance.createTeamRoom(camp, GameModeID.match5v1, -1, -1, extra, true, created, false)
}

function fromWatching(exit: BattleExit): void {
  const open = GlobalValue.audienceType && spectatorScreens[GlobalValue.audienceType]
  if (!open) return
  open(exit)
  for (const id of battleScreens(exit)) ModuleMgr.syncDisposeModule(id)
  // Lobby and room see to it themselves; other screens have no music of their own.
  above.SoundMgr?.instance.playLobbyMusic()
}

/** `origin`: the screen that offered the trial, unless that was the role book. */
function fromTrial({ roleID, skinID }: BattleExit, origin: typeof GlobalValue.exitBattleOpen): void {
  if (!roleID || !skinID) openLobby()
  else if (origin) ModuleMgr.syncOpenModule(origin.moduleName, true, origin.startUpParams)
  else ModuleMgr.syncOpenModule(UIDefine.RoleBook, true, { type: 0, roleID, skinID })
  ModuleMgr.syncDisposeModule(UIDefine.BattleModule)
  above.SoundMgr?.instance.playLobbyMusic()
}

/** The match handler opens the room's screens itself. */
function intoOwnRoom(exit: BattleExit): void {
  GlobalValue.roomBackIsOpenSelectMode = true
  MatchHandler.instance.getTeamRoomInfo(({ code, roomInfo }) => {
    const isNewGhost = GlobalValue.userInfo.getModeData(GameModeID.free).ghostGameCnt <= 1
    const isPlainGhostRoom = roomInfo?.camp === RoleType.GHOST && roomInfo.battleType === TypeDefine.BATTLE_TYPE_NORMAL
    if (code || (isNewGhost && isPlainGhostRoom)) GlobalValue.roomBackIsOpenSelectMode = false
    if (code) intoLobby(exit)
    else for (const id of battleScreens(exit)) ModuleMgr.disposeModule(id)
  })
}

function intoLobby(exit: BattleExit): void {
  openLobby()
  for (const id of battleScreens(exit)) ModuleMgr.syncDisposeModule(id)
}

function openLobby(): typeof ModuleMgr {
  return ModuleMgr.syncOpenModule(UIDefine.HudMain)
}

function battleScreens({ battleType }: BattleExit): string[] {
  return [UIDefine.BattleModule, battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING ? UIDefine.HuttingSettlement : UIDefine.Settlement]
}
