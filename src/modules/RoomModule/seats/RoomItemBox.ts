import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { MemberCard } from '#modules/RoomModule/seats/MemberCard'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'

const EMPTY = 1
const OCCUPIED = 2

/** One seat: a member's card, or the buttons of an empty seat. */
export class RoomItemBox extends FuiComponent {
  get card(): MemberCard {
    return this.getChild('card')
  }

  get memberInfo(): RoomMemberVo | undefined {
    return this.card.roomMenberVo
  }

  setData(member: RoomMemberVo | undefined): void {
    selectPage(this, 'isNoEmpty', member ? OCCUPIED : EMPTY)
    if (member) this.card.setData(member)
    else this.card.resetUi()
  }

  stateChange(): void {
    this.card.stateChange()
  }
}
