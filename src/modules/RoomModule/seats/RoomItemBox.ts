import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { MemberCard } from '#modules/RoomModule/seats/MemberCard'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { selectPage } from '#widgets/selectPage'

const EMPTY = 1
const OCCUPIED = 2

/** One seat. Its loader shows a member's card, or the buttons of an empty seat. */
export class RoomItemBox extends FuiComponent {
  declare protected loader: FuiLoader

  override onConstruct(): void {
    super.onConstruct()
    this.loader = this.getChild('roomItemLoader')
    this.loader.useCache = true
  }

  /** null while the seat is empty. */
  get card(): MemberCard | null {
    const content = this.loader.component
    return content instanceof MemberCard ? content : null
  }

  get memberInfo(): RoomMemberVo | undefined {
    return this.card?.roomMenberVo
  }

  setData(member: RoomMemberVo | undefined): void {
    if (!member) this.card?.resetUi()
    selectPage(this, 'isNoEmpty', member ? OCCUPIED : EMPTY)
    if (member) this.card?.setData(member)
  }

  stateChange(): void {
    this.card?.stateChange()
  }
}
