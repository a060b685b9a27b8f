import { enterTeamRoomType, GameModeID, RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { InviteInfo } from '#models/vo/friends'
import { RequestRow } from '#modules/Invite/received/RequestRow'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { MODE_NAMES, passesJoinChecks } from '#widgets/features/social/joinChecks'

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
    const { mode, activityID, camp } = this.user
    const activity = activityID ? ActivityConfig.inst.getTypeData(activityID)?.activityName : undefined
    const occasion = activity ?? (mode === GameModeID.free ? '自由赛' : '段位赛')
    return `邀请你加入${MODE_NAMES[mode] ?? `${occasion}·${camp === RoleType.HUMAN ? '五行队伍' : '审判队伍'}`}`
  }

  protected mayJoin(): boolean {
    return passesJoinChecks('invitation', this.user)
  }

  removeFromModel(): void {
    MVCMgr.inviteProxy.removeInviteMsg(this.user.sendId)
  }
}
