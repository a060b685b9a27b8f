/*
 * Fills the avatar, name and sex of a member into a list row. Subclasses call showPerson; the base
 * class draws the head.
 */
import type { MemberRecord } from '#models/vo/rooms'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { fittingName, oneLine } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { selectPageIfThere } from '#widgets/selectPage'

/** A row with somebody's avatar and name. */
export class PersonRow extends PlayerRow {
  private headCom!: FuiComponent
  private labName!: FuiTextField

  protected showPerson(member: MemberRecord): void {
    this.labName.text = fittingName(oneLine(member.userName))
    // A member without a sex gets page 0.
    selectPageIfThere(this, 'sexC', member.sex ?? 0)
    this.showHead(this.headCom, member)
  }
}
