/*
 * Gives a list one row for each entry of a role's `showSkills`, then makes the list and itself as
 * tall as those rows need.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ChangeRoleSkillListItem } from '#modules/ChangeRole/child/ChangeRoleSkillListItem'
import type { FuiList } from '#platform/ui/FuiList'
import { listOf } from '#tables/listOf'
import type { RoleTypeData } from '#tables/readers/RoleConfig'

const ROW_HEIGHT = 80

/** A list of all skills of a role. */
export class ChangeRoleSkillCom extends MyFuiComponent {
  private skillIconList!: FuiList

  override onConstruct(): void {
    super.onConstruct()
    this.skillIconList.selectedOnTouchStart()
  }

  setRoleData(role: RoleTypeData): void {
    const list = this.skillIconList
    const skills = listOf(role.showSkills)
    // Three skills give 80 * 3 = 240; a role without skills gives 0.
    list.height = ROW_HEIGHT * skills.length
    list.itemRenderer = (index, row: ChangeRoleSkillListItem) => row.setData(skills[index], role.id)
    list.numItems = skills.length
    // The list's offset from the top is repeated below it.
    this.height = list.height + 2 * list.y
  }
}
