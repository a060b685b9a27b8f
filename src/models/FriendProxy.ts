/*
 * Keeps followed and blocked players in two maps by user id. Whole lists replace a map, single
 * records change it, and each of these steps sends a notification. `addFollow` and `addBlack` also
 * take the player out of the other map. From the follows, the class picks those who can be invited
 * into a room.
 */
import { ByteTool } from '#common/ByteTool'
import { hasBit } from '#common/CBitOperation'
import { BYTE_DEFINE, FRIENDINDEX, USER_STATUS } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { DAY_SECONDS } from '#common/durations'
import { MVCMgr } from '#framework/MVCMgr'
import { copyInto } from '#models/copyInto'
import type { FriendRecord } from '#models/vo/friends'
import { FriendInfo } from '#models/vo/friends'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

/** By user id, in the server's order. */
export type FriendDic = ReadonlyMap<string, FriendInfo>

type FriendList = { list?: readonly FriendRecord[] | null }

/** The players whom the player follows, and those whom he has blocked. Nobody is on both lists. */
export class FriendProxy extends BaseProxy {
  static override readonly NAME = 'FriendProxy'

  /** 1: there are new recommendations. */
  newRecommend = 0
  private m_pFollowDic = new Map<string, FriendInfo>()
  private m_pBlackDic = new Map<string, FriendInfo>()

  // --- follows

  initFollowList({ list }: FriendList): void {
    // A new map replaces the old one, so a map obtained earlier from `getFollowDic` no longer
    // changes.
    this.m_pFollowDic = byUserID(list, createFollow)
    this.sendNotification(MainNotes.FRIEND_FOLLOW_UPDATE, this.m_pFollowDic)
  }

  addFollow({ user }: { user: FriendRecord }): void {
    const info = createFollow(user)
    this.m_pFollowDic.set(user.userID, info)
    this.sendNotification(MainNotes.FRIEND_FOLLOW_ADD, info)
    // `delBlack` notifies even for an id that isn't stored, hence the check. While the
    // notification above goes out, a blocked player is still in both maps.
    if (this.isBlack(user.userID)) this.delBlack(user.userID)
  }

  delFollow(userID: string): void {
    this.m_pFollowDic.delete(userID)
    this.sendNotification(MainNotes.FRIEND_FOLLOW_DEL, userID)
  }

  /** Adds `amount`, which a gift has brought. */
  setFriendCharm(userID: string, amount: number): void {
    const info = this.getFriendInfo(userID)
    // Sends no notification, and skips a player who isn't followed.
    if (info) info.charm += amount
  }

  getFollowDic(): FriendDic {
    return this.m_pFollowDic
  }

  getFriendInfo(userID: string): FriendInfo | undefined {
    return this.m_pFollowDic.get(userID)
  }

  isInFollow(userID: string): boolean {
    return this.m_pFollowDic.has(userID)
  }

  getInvitableFollowList(): FriendInfo[] {
    const follows = [...this.m_pFollowDic.values()]
    // The day is computed once per entry and then kept: with 86400 seconds to a day, 200000 gives
    // 2. Without a creation time it stays unset.
    for (const info of follows) if (info.createTime) info.createDate ??= Math.trunc(info.createTime / DAY_SECONDS)
    return follows.filter((info) => this.canBeInvited(info))
  }

  /**
   * A player whom `roomProxy` finds is ruled out first, then one whose status is neither of the
   * two online ones. The forbidding flag counts only for players who aren't friends.
   */
  private canBeInvited({ userID, status, friendIndex, isFriend }: FriendInfo): boolean {
    if (MVCMgr.roomProxy.getRoomInfoByUserID(userID)) return false
    if (status !== USER_STATUS.OnlineFree && status !== USER_STATUS.OnlineRoom) return false
    return !!isFriend || !this.getFriendindexValue(friendIndex, FRIENDINDEX.FORBIDINVITE)
  }

  // --- the black list

  initBlackList({ list }: FriendList): void {
    this.m_pBlackDic = byUserID(list, createBlocked)
    this.sendNotification(MainNotes.FRIEND_BLACK_UPDATE, this.m_pBlackDic)
  }

  addBlack({ user }: { user: FriendRecord }): void {
    const info = createBlocked(user)
    this.m_pBlackDic.set(user.userID, info)
    this.sendNotification(MainNotes.FRIEND_BLACK_ADD, info)
    if (this.isInFollow(user.userID)) this.delFollow(user.userID)
  }

  delBlack(userID: string): void {
    this.m_pBlackDic.delete(userID)
    this.sendNotification(MainNotes.FRIEND_BLACK_DEL, userID)
  }

  getBlackDic(): FriendDic {
    return this.m_pBlackDic
  }

  getBlackInfo(userID: string): FriendInfo | undefined {
    return this.m_pBlackDic.get(userID)
  }

  isBlack(userID: string): boolean {
    return this.m_pBlackDic.has(userID)
  }

  // --- flags

  /** Called when the player's flag text has changed. */
  setNewRecommend(): void {
    this.newRecommend = ByteTool.getBytesBit(PlayerHandler.instance.userAstring, BYTE_DEFINE.FRIEND_NEW_RECOMMEND)
    this.sendNotification(MainNotes.FRIEND_NEW_RECOMMEND, this.newRecommend)
  }

  getFriendindexValue(friendIndex: number | undefined, flag: FRIENDINDEX): boolean {
    // Flags count from 1 and bit positions from 0, so flag 3 asks for position 2.
    return hasBit(friendIndex, flag - 1)
  }
}

function createFollow(record: FriendRecord): FriendInfo {
  return copyInto(new FriendInfo(), record)
}

function createBlocked(record: FriendRecord): FriendInfo {
  // The mark is set last, so it holds whatever the record contains.
  return Object.assign(createFollow(record), { isBlack: true })
}

/**
 * A missing list gives an empty map. If a user id occurs twice, the later record wins but stands
 * at the place of the first.
 */
function byUserID(list: FriendList['list'], make: (record: FriendRecord) => FriendInfo): Map<string, FriendInfo> {
  return new Map(list?.map((record) => [record.userID, make(record)]))
}

MVCMgr.enter('friendProxy', FriendProxy)
