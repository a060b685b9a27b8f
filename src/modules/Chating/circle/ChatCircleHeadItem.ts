/*
 * Draws one member in the head list of a circle: badge, name, status and the mark of the leader.
 * CirclePage calls setHeadItemData when the list renders a row, and later reads memberInfo to open
 * the card of the tapped member.
 */
import { isSameUser } from '#common/users'
import type { SmallCircleMemberInfo } from '#models/vo/friends'
import { SMALL_BADGE } from '#modules/Chating/circle/smallBadge'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { showName } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** A member of the chosen circle. */
export class ChatCircleHeadItem extends PlayerRow {
  /**
   * Undefined until setHeadItemData has run. With "declare" the class emits no initialiser for it.
   */
  declare memberInfo: SmallCircleMemberInfo

  private headPos!: FuiComponent
  private txtName!: FuiTextField

  setHeadItemData(member: SmallCircleMemberInfo, leaderUserID: string | undefined): void {
    this.memberInfo = member
    this.showHead(this.headPos, member, SMALL_BADGE)
    showName(this.txtName, member)
    // A member without a status gets page 0.
    selectPageIfThere(this, 'stateC', member.status ?? 0)
    // Set for every member, so a row that showed the leader before loses the mark when it is
    // reused.
    selectPage(this, 'ownerC', isSameUser(member.userID, leaderUserID))
  }
}
