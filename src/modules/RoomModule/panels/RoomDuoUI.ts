import type { FlowViewInMode } from '#common/define/Enums'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { RoomBaseHumanUI } from '#modules/RoomModule/panels/RoomBaseHumanUI'
import { callTeam, RULES_DELAY } from '#modules/RoomModule/roomActions'
import type { RoomHuntingGhostDbItem } from '#modules/RoomModule/seats/RoomHuntingGhostDbItem'

/** Two who play as a team: large figures in the middle, their cards at the sides. */
export abstract class RoomDuoUI extends RoomBaseHumanUI {
  protected abstract readonly flowMode: FlowViewInMode

  /** Opens the mode's rules for a player who has never seen them. */
  protected abstract introduce(): void

  override setData(): void {
    super.setData()
    this.scheduleOnce(() => this.introduce(), RULES_DELAY)
  }

  protected override fillSeat(pos: number, member: RoomMemberVo | undefined): void {
    super.fillSeat(pos, member)
    const figure = this.findChild<RoomHuntingGhostDbItem>(`dbItem${pos}`)
    figure?.setData(member, this.flowMode)
    // The player's own figure stands in front.
    if (figure && member && !isMe(member.userID)) this.setChildIndex(figure, 0)
  }

  @Click('btnConvene')
  onConvene(): void {
    callTeam()
  }
}
