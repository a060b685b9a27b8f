import { enterTeamRoomType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { InviteInfo } from '#models/vo/friends'
import { RequestRow } from '#modules/Invite/received/RequestRow'
import { invitationRowText } from '#widgets/features/social/invitationTexts'
import { passesJoinChecks } from '#widgets/features/social/joinChecks'

/** The row of a personal invitation. */
export class InviteMsgItem extends RequestRow<InviteInfo> {
  protected get senderID(): string {
    return this.user.sendId
  }

  protected get entryType(): enterTeamRoomType {
    return enterTeamRoomType.Invitation
  }

  protected get grade(): InviteInfo {
    return this.user
  }

  protected get words(): string {
    return invitationRowText(this.user)
  }

  protected mayJoin(): boolean {
    return passesJoinChecks('invitation', this.user)
  }

  private get latest(): InviteInfo | undefined {
    return MVCMgr.inviteProxy.getInvite(this.user.sendId)
  }

  /** Follows the sender's latest invitation, which may have come since the list was made: the room of the listed one is often gone by then. */
  override async onAccept(): Promise<void> {
    this.user = this.latest ?? this.user
    await super.onAccept()
  }

  removeFromModel(): void {
    if (this.latest === this.user) MVCMgr.inviteProxy.removeInviteMsg(this.user.sendId)
  }
}
