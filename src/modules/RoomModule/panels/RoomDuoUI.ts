import type { FlowViewInMode } from '#common/define/Enums'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { RoomBaseHumanUI } from '#modules/RoomModule/panels/RoomBaseHumanUI'
import { callTeam, campOf, RULES_DELAY_MS } from '#modules/RoomModule/roomActions'
import type { RoomHuntingGhostDbItem } from '#modules/RoomModule/seats/RoomHuntingGhostDbItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { TitleIcon } from '#widgets/ranks/TitleIcon'

/** A team of two: large figures above their cards, between them the names of their roles and their titles. */
export abstract class RoomDuoUI extends RoomBaseHumanUI {
  protected abstract readonly flowMode: FlowViewInMode
  private titles: (TitleIcon | null)[] = []

  override onConstruct(): void {
    super.onConstruct()
    this.titles = this.seats.map((_, i) => {
      const place = this.findChild<FuiComponent>(`titleIcon${i + 1}`)
      return place && TitleIcon.create(place)
    })
  }

  /** Opens the mode's rules for a player who has never seen them. */
  protected abstract introduce(): void

  override setData(): void {
    super.setData()
    this.scheduleOnce(() => this.introduce(), RULES_DELAY_MS)
  }

  protected override fillSeat(pos: number, member: RoomMemberVo | undefined): void {
    super.fillSeat(pos, member)
    const figure = this.findChild<RoomHuntingGhostDbItem>(`dbItem${pos}`)
    figure?.setData(member, this.flowMode)
    // The player's own figure is in front of the other one.
    if (figure && member && !isMe(member.userID)) this.setChildIndex(figure, 0)
    this.titles[pos - 1]?.setData(member?.useTitle?.id, member?.useTitle?.lv, member && campOf(member))
    // Packages can centre a single title, because the place of the other one is hidden.
    for (const title of this.titles) if (title?.parent) title.parent.visible = title.isShown
    const names = this.findChild('txtTwoName')
    if (names) names.text = this.seats.flatMap(({ memberInfo }) => memberInfo?.typeData?.name ?? []).join('/')
  }

  @Click('btnConvene')
  onConvene(): void {
    callTeam()
  }
}
