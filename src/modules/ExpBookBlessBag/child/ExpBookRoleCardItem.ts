/*
 * Adds one mark to the sharing card, for roles that have reached the highest level of the table.
 */
import type { RoleType } from '#common/define/Enums'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { ExpBookSelectRoleCardItem } from '#modules/ExpBookBlessBag/child/ExpBookSelectRoleCardItem'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { selectPage } from '#widgets/selectPage'

/** The blessing bag's card also marks a role at the top level. */
export class ExpBookRoleCardItem extends ExpBookSelectRoleCardItem {
  override setRoleCardData(role: RoleInfo | undefined, page: RoleType): void {
    super.setRoleCardData(role, page)
    // Also selected for an empty card, so that a card used again loses the mark of its former
    // role.
    selectPage(this, 'full', !!role && role.level >= RoleLevelUpExpConfig.inst.maxLevel)
  }
}
