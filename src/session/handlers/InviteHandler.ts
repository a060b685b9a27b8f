/*
 * Fetches players who can be invited and passes arriving invitations to `inviteProxy`. Both kinds
 * of records are adjusted first: candidates get string ids, and an invitation whose avatar
 * `isAvatarOfGame` rejects gets the one from the sender's details.
 */
import { ObjUtil } from '#common/ObjUtil'
import { MVCMgr } from '#framework/MVCMgr'
import type { FriendRecord, InviteRecord } from '#models/vo/friends'
import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { isAvatarOfGame } from '#session/rules/avatars'

export interface InviteUsersReply extends Reply {
  inviteUsers?: (FriendRecord & { city?: string; province?: string })[]
}

const USERS_SAMPLE = {
  code: 0,
  inviteUsers: [{ userID: '', avatar: '', userName: '', sex: 0, humanWinCnt: 0, humanGameCnt: 0, humanStar: 0, city: '', province: '', headFrameID: 0 }],
}

/** Strangers who can be invited into the room, and invitations from others. `FriendHandler` sends the player's own invitations. */
export class InviteHandler extends BaseHandler {
  static readonly instance = new InviteHandler()
  protected override prefix = 'WispwoldArea.inviteHandler.'

  async getInviteUsers(): Promise<InviteUsersReply> {
    const reply = await this.fetchCandidates('getInviteUsers')
    // Must come after the conversion in `fetchCandidates`, because the sample has a string as
    // `userID`.
    if (!reply.code) ObjUtil.checkServerDataValid('getInviteUsers', reply, USERS_SAMPLE)
    return reply
  }

  getInviteUsersByNearby(): Promise<InviteUsersReply> {
    return this.fetchCandidates('getInviteUsersByNearby')
  }

  /** This server sends user ids as numbers. */
  private async fetchCandidates(operation: string): Promise<InviteUsersReply> {
    const reply = await this.sendClientRequest<InviteUsersReply>(operation)
    // Changes the entries in place, so 123 becomes '123'. A reply without a list passes through as
    // it is.
    if (isAccepted(reply)) for (const user of reply.inviteUsers ?? []) user.userID = String(user.userID)
    return reply
  }

  async $MSG_INVITE(invitation: InviteRecord): Promise<void> {
    if (!isAvatarOfGame(invitation.avatar)) {
      // The invitation waits for this answer before it reaches the model. Without user details the
      // avatar becomes an empty string.
      const { userInfo } = await PlayerHandler.instance.getUserDetails(invitation.sendId)
      invitation.avatar = userInfo?.avatar ?? ''
    }
    MVCMgr.inviteProxy.addInviteInfo(invitation)
  }
}
