import type { FlowViewInMode } from '#common/define/Enums'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { holdersOnSeat, SkinFigure } from '#modules/RoomModule/seats/SkinFigure'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** The large figure of a seat, in teams of two. */
export class RoomHuntingGhostDbItem extends FuiComponent {
  roomMenberVo: RoomMemberVo | undefined = undefined
  declare private figure: SkinFigure

  override onConstruct(): void {
    super.onConstruct()
    this.figure = new SkinFigure(holdersOnSeat(this, 0.75))
  }

  setData(member: RoomMemberVo | undefined, flowMode: FlowViewInMode): void {
    this.roomMenberVo = member
    if (member) this.figure.show(member, flowMode)
    else this.figure.clear()
  }

  override dispose(): void {
    if (!this.isDisposed) this.figure.clear()
    super.dispose()
  }
}
