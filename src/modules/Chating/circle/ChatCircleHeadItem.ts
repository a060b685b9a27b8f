import type { SmallCircleMemberInfo } from '#models/vo/friends'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { showName } from '#widgets/features/social/players'
import { turnTo, turnToIfThere } from '#widgets/turnTo'

/** A member of the chosen circle. */
export class ChatCircleHeadItem extends PlayerRow {
  declare memberInfo: SmallCircleMemberInfo

  private headPos!: FuiComponent
  private txtName!: FuiTextField

  setHeadItemData(member: SmallCircleMemberInfo, leaderUserID: string | undefined): void {
    this.memberInfo = member
    this.showHead(this.headPos, member)
    showName(this.txtName, member)
    turnToIfThere(this, 'stateC', member.status ?? 0)
    turnTo(this, 'ownerC', String(member.userID) === String(leaderUserID) ? 1 : 0)
  }
}
