/*
 * Tells whether a role skin is owned, permanently or for some days left, and finds its role's type
 * through the skin and role tables.
 */
import { DateUtil } from '#common/DateUtil'
import type { RoleType } from '#common/define/Enums'
import { OWNED_FOR_EVER } from '#models/vo/userRecords'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** A skin of one of the player's roles. */
export class RoleSkinInfo {
  id = 0
  /** s */
  endTime = 0
  forever = 0
  private _day = 0

  /** Days left. */
  get day(): number {
    if (this.forever) return 0
    return this.endTime ? DateUtil.daysLeft(this.endTime) + this._day : this._day
  }

  set day(day: number) {
    this._day = day
    // A later count doesn't clear the flag. While it is set, `day` reads 0, so ownership has to be
    // asked of `hasRole`.
    if (day === OWNED_FOR_EVER) this.forever = 1
  }

  get hasRole(): boolean {
    return !!this.forever || this.day > 0
  }

  get typeData(): RoleSkinTypeData {
    return RoleSkinConfig.getInstance().getTypeData(this.id)!
  }

  get type(): RoleType | undefined {
    return RoleConfig.getInstance().getTypeData(this.typeData?.roleID)?.type
  }
}
