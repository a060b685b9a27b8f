/*
 * Puts the client back in step with the server once the connection has returned. The room is
 * forgotten and the new record written to the proxies first, then waiting requests are settled.
 * After that, the overlay and the open windows are handled according to whether the player is
 * still in a battle or watching one. The note of success goes out when this is done, and the
 * requests for mail, friends and chats come last, without waiting for their replies.
 */
import { above } from '#common/above'
import { InvitePageType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { PingMgr } from '#net/PingMgr'
import { askPaidGoods } from '#session/askPaidGoods'
import { abandonLoading } from '#session/battle/loadingScreens'
import { RESULT_SCREENS } from '#session/battle/overBattle'
import { closeIfOpen } from '#session/closeIfOpen'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { FullUserRecord } from '#session/login/loginRecords'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { updateUserAndTutorial } from '#session/updateUser'

/** Called after a reconnect: brings models and screens up to date. */
export function restoreLobby(session: ServerLogicMediator, record: FullUserRecord): void {
  leaveRooms()
  updateUserAndTutorial(() => {
    MVCMgr.userProxy.updateUserInfo(record)
    MVCMgr.roleProxy.updateRoleInfo(record)
    MVCMgr.itemProxy.updateItemInfoList(record)
  })
  // Waiting callbacks are settled before the recorded routes are requested again, so that the
  // clearing can't touch the repeated requests.
  session.m_pClientPomelo.clearCallbacks()
  session.m_pClientPomelo.reSend()

  // Read after the record has been applied. It is a different flag from `GlobalValue.isInBattle`,
  // which `backToLobby` clears.
  const { isInBattle } = GlobalValue.userInfo
  // The overlay stays for a moment, in case the player returns to a battle.
  if (isInBattle || GlobalValue.isAudience) closeIfOpen(UIDefine.RoomModule)
  else backToLobby(session)
  if (!isInBattle) session.rejoin.askForCommentator()
  // After `backToLobby` the overlay is gone already, so the delay matters only for battles and
  // audiences.
  if (GlobalValue.watchRecord) session.overlay.remove()
  else session.overlay.removeSoon()
  closeIfOpen(UIDefine.ChangeRole, UIDefine.BackRoom, UIDefine.MsgMatchWait)
  if (ModuleMgr.subModuleIsOpen(UIDefine.Invite, 'type', InvitePageType.Send)) ModuleMgr.closeModule(UIDefine.Invite)

  session.sendNotification(MainNotes.CLIENT_POMELO_RECONET_SUCCESS)
  if (!isInBattle) PingMgr.instance.startPingCollect()
  askPaidGoods()
  // The player's record doesn't contain these, and their pushes may have been lost.
  PlayerHandler.instance.roleStory()
  PlayerHandler.instance.getAllEmail()
  void FriendHandler.instance.getFollow()
  void FriendHandler.instance.getBlack()
  void FriendHandler.instance.getUnreadMsgNum()
  void ChatHandler.instance.getSmallCircleList()
}

/** Forgets the player's room. If the server has kept the seat, a push says so. */
export function leaveRooms(): void {
  MVCMgr.roomProxy.clearRoomData()
  above.AgoraReMgr?.instance.leaveChannel()
}

function backToLobby(session: ServerLogicMediator): void {
  session.overlay.remove()
  session.isReconnecting = false
  // A result screen that is still wanted prevents the clean-up, so that the player isn't taken
  // away from it.
  if (GlobalValue.reconnectExitBattle && !RESULT_SCREENS.some((id) => ModuleMgr.isWanted(id))) {
    // `isInBattle` is also set while a battle is loading.
    if (GlobalValue.isInBattle) Toasts.show('游戏已结束')
    if (ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) {
      ModuleMgr.disposeModule(UIDefine.BattleModule)
      session.sendNotification(MainNotes.EXIT_BATTLE)
    }
    // Cleared only now, because the toast above depends on it.
    GlobalValue.isInBattle = false
    if (ModuleMgr.moduleIsOpen(UIDefine.HudMain)) closeIfOpen(UIDefine.RoomModule)
    else ModuleMgr.syncOpenModule(UIDefine.HudMain).syncCloseModule(UIDefine.RoomModule)
  }
  // Also runs when the branch above is skipped.
  abandonLoading()
}
