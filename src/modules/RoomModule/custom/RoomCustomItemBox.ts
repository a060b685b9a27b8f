import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { RoomCustomItemEmpty } from '#modules/RoomModule/custom/RoomCustomItemEmpty'
import { ownsRoom } from '#modules/RoomModule/roomActions'
import { RoomItemBox } from '#modules/RoomModule/seats/RoomItemBox'

/** A seat of a custom room knows its position: people choose it, and robots are put on it. */
export class RoomCustomItemBox extends RoomItemBox {
  private get vacancy(): RoomCustomItemEmpty {
    return this.getChild('vacancy')
  }

  setSeatPos(pos: number): void {
    this.vacancy.setSeatPos(pos)
  }

  override setData(member: RoomMemberVo | undefined): void {
    super.setData(member)
    this.vacancy.setData()
  }

  override stateChange(): void {
    super.stateChange()
    this.vacancy.setOwner(ownsRoom())
  }
}
