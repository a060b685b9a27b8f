import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { RoomCustomItemEmpty } from '#modules/RoomModule/custom/RoomCustomItemEmpty'
import { ownsRoom } from '#modules/RoomModule/roomActions'
import { RoomItemBox } from '#modules/RoomModule/seats/RoomItemBox'

/** A seat of a custom room. Players choose their seat and the owner puts robots on seats, so it needs its position. */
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
