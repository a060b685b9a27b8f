/*
 * Shows who invites the player to a circle and sends the player's answer. Both buttons go through
 * answer, which waits for the reply; if it carries an error code, the invitation is removed
 * locally and the list is requested again. After a success the row changes nothing itself.
 */
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import type { SmallCircleMemberInfo } from '#models/vo/friends'
import type { Reply } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { openCard } from '#widgets/features/social/players'

/** The row of an invitation to a circle. */
export class InviteCircleItem extends PlayerRow {
  private imgHead!: FuiComponent
  private labName!: FuiTextField
  private labCamp!: FuiTextField

  declare private invitation: SmallCircleMemberInfo

  setData(invitation: SmallCircleMemberInfo): void {
    this.invitation = invitation
    this.showHead(this.imgHead, invitation)
    this.labName.text = shortNameOf(invitation)
    this.labCamp.text = '邀请你加入Ta的小圈'
  }

  /**
   * The argument is also the name of the ChatHandler method, so accepting and ignoring share the
   * handling of the reply.
   */
  private answer(how: 'agreeInviteSmallCircle' | 'ignoreInviteSmallCircle'): void {
    // Read before the wait, since the row may show another invitation when the reply arrives.
    const { circleID, userID } = this.invitation
    // Accepting and ignoring the same invitation use the same key, while other invitations have
    // keys of their own.
    void this.guarded(`answer ${circleID} ${userID}`, async () => {
      // Wrapping the callback in a promise keeps the guarded task running until the reply is
      // there.
      const { code } = await new Promise<Reply>((answered) => ChatHandler.instance[how](circleID, userID, answered))
      if (!code) return
      // The circle may be gone. An invitation that still holds comes back with the list.
      MVCMgr.chatingProxy.deleteInviteSmallCircle(circleID, userID)
      ChatHandler.instance.getSmallCircleInviteList()
    })
  }

  @Click('btnAccept')
  onAccept(): void {
    this.answer('agreeInviteSmallCircle')
  }

  @Click('btnIgnore')
  onIgnore(): void {
    this.answer('ignoreInviteSmallCircle')
  }

  @Click('imgHead')
  onHead(): void {
    openCard({ userID: this.invitation.userID })
  }
}
