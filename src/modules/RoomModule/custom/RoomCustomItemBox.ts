import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { RoomCustomItemEmpty } from '#modules/RoomModule/custom/RoomCustomItemEmpty'
import { ownsRoom } from '#modules/RoomModule/roomActions'
import { RoomItemBox } from '#modules/RoomModule/seats/RoomItemBox'

/** A seat of a custom room. Players choose their seat and the owner puts robots on seats, so it needs its position. */
export class RoomCustomItemBox extends RoomItemBox {
  private seatPos = 0

  /** null while somebody sits here. */
  private get vacancy(): RoomCustomItemEmpty | null {
    const content = this.loader.component
    return content instanceof RoomCustomItemEmpty ? content : null
  }

  setSeatPos(pos: number): void {
    this.seatPos = pos
  }

  override setData(member: RoomMemberVo | undefined): void {
    super.setData(member)
    this.vacancy?.setData(this.seatPos)
  }

  override stateChange(): void {
    super.stateChange()
    this.vacancy?.setOwner(ownsRoom())
  }
}
