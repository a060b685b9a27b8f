import { RoleType } from '#common/define/Enums'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { campOf } from '#modules/RoomModule/roomActions'
import { MemberCard } from '#modules/RoomModule/seats/MemberCard'
import { selectPage } from '#widgets/selectPage'

/** The small card beside a large figure, in teams of two. */
export class RoomHuntingGhostItem extends MemberCard {
  override setData(member: RoomMemberVo): void {
    super.setData(member)
    selectPage(this, 'showNameC', campOf(member) === RoleType.HUMAN)
  }
}
