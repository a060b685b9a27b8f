/** Requests about other players. */
import type { COMBATLOG_LABEL_TYPE } from '#common/define/Enums'
import { EvaluateId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { ObjUtil } from '#common/ObjUtil'
import { MVCMgr } from '#framework/MVCMgr'
import type { Reply } from '#net/reply'
import { showMessage, showServerRefusal } from '#net/reply'
import { askPlayer } from '#session/handlers/player/ask'
import type { LikeListReply, UserDetailsReply, UserSearchReply } from '#session/handlers/playerReplies'
import { orderLikers, samples } from '#session/handlers/playerReplies'
import type { Callback } from '#session/handlers/replies'
import { replyShowingRefusal, withMessage } from '#session/handlers/replies'

/** What a like contains of a finished battle. */
export interface LikedSettlement {
  battleMode: number
  /** By user id. `evaluate`: by `EvaluateId`, the count first. */
  userData: Record<string, { roleID: number; evaluate?: Record<number, number[] | undefined> } | undefined>
}

/** Compares a successful reply with the documented sample. */
async function requestAndCheck<R extends Reply>(operation: keyof typeof samples, body?: object): Promise<R> {
  const reply = await new Promise<R>((resolve) => askPlayer<R>(operation, body, resolve))
  if (!reply.code) ObjUtil.checkServerDataValid(operation, reply, samples[operation])
  return reply
}

export async function getUserDetails(userID: string, allPlatform = false): Promise<UserDetailsReply> {
  const reply = await requestAndCheck<UserDetailsReply>('getUserDetails', { userID, allPlatform })
  showServerRefusal(reply)
  if (reply.userInfo) reply.userInfo.userID = userID
  return reply
}

/** Searches by name. */
export function getUserDetailsEx(userName: string): Promise<UserSearchReply> {
  return replyShowingRefusal(requestAndCheck<UserSearchReply>('getUserDetailsEx', { userName }))
}

/** The statuses follow as a push. */
export function getUserStatus(userStatusMaping: Record<string, number>): void {
  askPlayer('getUserStatus', { userStatusMaping }, (reply) => {
    if (!reply.code) Log.i('PlayerHandler', '获取用户状态成功')
  })
}

export function getUserCombatLog(userID: string, label: COMBATLOG_LABEL_TYPE): void {
  askPlayer('getUserCombatLog', { userID, label }, (reply) => {
    showMessage(reply)
    if (!reply.code) MVCMgr.userProxy.updateCombatLog(label, reply.results)
  })
}

/** `recordID`: the battle is one of the player's records, not the one that has just ended. */
export function like(userID: string, settlement: LikedSettlement, recordID?: string | number | null, callback?: Callback): void {
  const own = settlement.userData[GlobalValue.userInfo.userID]
  const count = (id: EvaluateId) => own?.evaluate?.[id]?.[0] ?? 0
  const body = {
    userID,
    ...(recordID ? { id: recordID } : {}),
    mode: settlement.battleMode,
    roleID: own?.roleID,
    koCnt: count(EvaluateId.GHOST_KO_ENEMY),
    killCnt: count(EvaluateId.GHOST_KILL_ENEMY),
    openSafeCnt: count(EvaluateId.HUMAN_OPEN_HALLWAY),
    cureCnt: count(EvaluateId.HUMAN_SAVE_TEAMMATE),
  }
  askPlayer('like', body, (reply) => {
    withMessage(callback)(reply)
    MVCMgr.facade.sendNotification(MainNotes.LIKE_RESULT, { ...body, success: !reply.code })
  })
}

export async function getLikeList(): Promise<LikeListReply> {
  // The screen that shows the list resets the number, which may be done before the reply is here.
  const { newLikeNum } = GlobalValue.userInfo
  const reply = await requestAndCheck<LikeListReply>('getLikeUserInfos')
  if (reply.info) orderLikers(reply.info, newLikeNum)
  return reply
}
