import type { FlowViewInMode } from '#common/define/Enums'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { RoomBaseHumanUI } from '#modules/RoomModule/panels/RoomBaseHumanUI'
import { callTeam, campOf, RULES_DELAY_MS } from '#modules/RoomModule/roomActions'
import type { RoomHuntingGhostDbItem } from '#modules/RoomModule/seats/RoomHuntingGhostDbItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { TitleIcon } from '#widgets/ranks/TitleIcon'

const TITLE_PITCH = 96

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
    const names = this.findChild('txtTwoName')
    if (!names) return
    names.text = this.seats.flatMap(({ memberInfo }) => memberInfo?.typeData?.name ?? []).join('/')
    this.centerTitles(names.x + names.width / 2)
  }

  /** A single title is centred, too. */
  private centerTitles(middle: number): void {
    const places = this.titles.flatMap((icon) => (icon?.isShown ? icon.parent! : []))
    for (const [i, place] of places.entries()) place.x = middle + (i - (places.length - 1) / 2) * TITLE_PITCH - place.width / 2
  }

  @Click('btnConvene')
  onConvene(): void {
    callTeam()
  }
}
