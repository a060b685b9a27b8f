/*
 * Lists the owned roles of one camp so that an item entry can be shared out among them. The base
 * start comes first, because it stores the entry that showRoles reads for its totals.
 */
import { RoleType } from '#common/define/Enums'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { ExpBookSelectRoleCardItem } from '#modules/ExpBookBlessBag/child/ExpBookSelectRoleCardItem'
import type { ExpBookBlessBagOpenParams } from '#modules/ExpBookBlessBag/SharingWindow'
import { SharingWindow } from '#modules/ExpBookBlessBag/SharingWindow'
import { ownedRoles, roleInUse } from '#widgets/features/roles/roleFacts'
import { selectPage } from '#widgets/selectPage'

/** For the books of one camp. Its role in use comes first, the others by level. */
export class DaoOrGuiShuWindow extends SharingWindow {
  protected override initComponents(): void {
    this.registerComponent('SelectRoleCard', ExpBookSelectRoleCardItem)
  }

  override onStartUp(params: ExpBookBlessBagOpenParams): void {
    super.onStartUp(params)
    const camp = params.roleType || RoleType.HUMAN
    const inUse = (role: RoleInfo) => Number(role.id === roleInUse(camp)?.roleID)
    // inUse gives 1 or 0, and b minus a puts the 1 first. Only a tie there lets the level decide.
    const roles = ownedRoles(camp).sort((a, b) => inUse(b) - inUse(a) || b.level - a.level)
    selectPage(this, 'roleTypeC', camp)
    this.showRoles(roles, camp)
  }
}
