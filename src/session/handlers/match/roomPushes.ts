import { above } from '#common/above'
import { RoomSubId } from '#common/define/ClientLogEnum'
import { ONLINE_STATUS, RoomState } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { MatchTimes, RoomInfo } from '#models/vo/rooms'
import type { SocketListener } from '#net/PomeloBase'
import type { Reply } from '#net/reply'
import { LOST, showMessage } from '#net/reply'
import { cancelOpeningScreens, removeWaitingBar } from '#session/battle/loadingScreens'
import { closeIfOpen } from '#session/closeIfOpen'
import type { MatchHandler } from '#session/handlers/MatchHandler'
import { openLoadingScreen, openOverLobby, openUnlessOpen, reportRoom, showAfterCancel } from '#session/handlers/match/roomScreens'

type RoomPush = { roomInfo?: RoomInfo } | undefined

/** Battle types whose room a player gets back after a reconnect. */
const RESUMED_BATTLE_TYPES: readonly number[] = [
  TypeDefine.BATTLE_TYPE_NORMAL,
  TypeDefine.BATTLE_TYPE_GUIDEGHOST,
  TypeDefine.BATTLE_TYPE_ATGUIDE,
  TypeDefine.BATTLE_TYPE_BATTLE_GROUND,
  TypeDefine.BATTLE_TYPE_BATTLE_HUNTING,
]

const room = () => MVCMgr.roomProxy

/** Listeners for changes of the player's room, by the name of the push. */
export function roomPushes(handler: MatchHandler): Record<string, SocketListener> {
  return {
    roomOwnerInfo: ({ userID }) => room().roomOwnerChange(userID),
    roomCancelPrepare: ({ userID }) => room().stateChange(userID, RoomState.noReady),
    roomPrepare: ({ userID }) => room().stateChange(userID, RoomState.ready),
    roomOffLine: ({ userID, lineStatus }) => room().lineStatusChange(userID, lineStatus || ONLINE_STATUS.ON),
    enterGameSeats: (body) => room().enterGameSeats(body),
    leaveGameSeats: (body) => room().leaveGameSeats(body),
    enterRoom: () =>
      handler.getTeamRoomInfo(({ code }) => {
        if (code) returnToLobby(handler, code)
      }),
    leaveRoom: (body) => {
      if (isMe(body.userID)) removeWaitingBar()
      room().leaveRoom(body)
    },
    startMatch: (info) => startMatch(handler, info),
    cancelMatch: () => cancelMatch(handler),
    updateSelectItems: (body) => room().updateSelectItems(body),
    updateSelectRole: (body) => room().updateSelectRole(body),
    updateRoomInfo: (body) => room().updateRoomInfo(body),
    msgPunishCredit: ({ matchPunishTime }) => ModuleMgr.openModule(UIDefine.Credit, false, { endTime: matchPunishTime }),
    MSG_VOICE_STATUS_CHANGE(body) {
      room().setVoiceStatus(body)
      above.AgoraReMgr?.instance.voiceStatusChange(body)
    },
    msgUpdateRoomUserData: (body) => room().setUserPauseStatus(body),
    msgRefreshAudienceTV: () => MVCMgr.facade.sendNotification(MainNotes.REFRESH_AUDIENCE_TV),
    msgEnterRoomMatch: matchWithoutScreen,
    msgReconnectEnterRoom: (body) => resumeRoom(handler, body),
    enterAudienceSeats: ({ userInfo }) => room().enterAudienceSeats(userInfo),
    leaveAudienceSeats: (body) => room().leaveAudienceSeats(body),
    enterCommentatorSeats: ({ userInfo }) => room().enterCommentatorSeats(userInfo),
    leaveCommentatorSeats: (body) => room().leaveCommentatorSeats(body),
    addCommentator: (body) => room().addCommentator(body),
  }
}

/** The room couldn't be fetched. The lobby is opened, because no other screen may be open, or only that of the old room. */
function returnToLobby(handler: MatchHandler, code: number): void {
  if (GlobalValue.isInBattle) return
  // The player leaves the room, which he can't see. After a lost connection the server sends the room again instead.
  if (code !== LOST) handler.exitTeamRoom()
  if (!ModuleMgr.moduleIsOpen(UIDefine.HudMain)) ModuleMgr.syncOpenModule(UIDefine.HudMain)
  if (ModuleMgr.moduleIsOpen(UIDefine.RoomModule)) ModuleMgr.syncCloseModule(UIDefine.RoomModule)
}

function startMatch(handler: MatchHandler, info: (Reply & MatchTimes) | undefined): void {
  if (!info || info.code) {
    removeWaitingBar()
    if (info) showMessage(info)
    reportRoom(RoomSubId.ROOM_SUB_8, { info, errMsg: info?.errMsg })
    showAfterCancel(() => handler.exitTeamRoom())
    return
  }
  const { startMatchTime, endMatchTime } = info
  if (!startMatchTime || !endMatchTime) reportRoom(RoomSubId.ROOM_SUB_8, { info, endMatchTime, startMatchTime })
  room().isMatching = true
  showMatching(info, info)
}

function matchWithoutScreen(body: RoomPush): void {
  room().isMatching = true
  replaceRoom(body?.roomInfo)
  showMatching(body?.roomInfo ?? {}, body ?? {})
}

function showMatching({ startMatchTime, endMatchTime }: MatchTimes, push: object): void {
  room().startMatchTime = startMatchTime ?? 0
  room().endMatchTime = endMatchTime ?? 0
  openLoadingScreen(push)
  MVCMgr.facade.sendNotification(MainNotes.ROOM_START_MATCH)
}

/** An open loading screen closes itself. */
function cancelMatch(handler: MatchHandler): void {
  room().isMatching = false
  cancelOpeningScreens()
  removeWaitingBar()
  MVCMgr.facade.sendNotification(MainNotes.ROOM_CANCLE_MATCH)
  showAfterCancel(() => handler.exitTeamRoom())
}

/**
 * Does nothing while the player watches a battle, or during a settlement: the room is fetched when he leaves. That request may be lost, so then the push
 * counts.
 */
function resumeRoom(handler: MatchHandler, body: RoomPush): void {
  if (GlobalValue.isInBattle && (GlobalValue.isAudience || GlobalValue.isInSettlement)) return
  replaceRoom(body?.roomInfo)
  if (RESUMED_BATTLE_TYPES.includes(room().battleType)) showResumed(handler, body?.roomInfo)
  MVCMgr.facade.sendNotification(MainNotes.ROOM_START_MATCH)
}

function showResumed(handler: MatchHandler, roomInfo: RoomInfo | undefined): void {
  if (room().pauseRoom) {
    openUnlessOpen(UIDefine.BackRoom)
    return
  }
  closeIfOpen(UIDefine.BackRoom)
  if (!handler.checkTeamRoomMatch(roomInfo)) openOverLobby(UIDefine.RoomModule)
}

function replaceRoom(roomInfo: RoomInfo | undefined): void {
  room().clearRoomData()
  if (roomInfo) void room().initData(roomInfo)
}
