/*
 * Fills a row of skill icons from the role's skill list and preselects one of them if the list is
 * long enough.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UiRoleSkillIconItem } from '#modules/RoleBook/child/UiRoleSkillIconItem'
import type { FuiList } from '#platform/ui/FuiList'
import { listOf } from '#tables/listOf'
import type { RoleTypeData } from '#tables/readers/RoleConfig'

const SELECTED_AT_FIRST = 3

export class SkillListPanel extends MyFuiComponent {
  private skillIconList!: FuiList

  override onConstruct(): void {
    super.onConstruct()
    this.skillIconList.selectedOnTouchStart()
  }

  setRoleData(role: RoleTypeData): void {
    const skills = listOf(role.showSkills)
    this.skillIconList.itemRenderer = (index, icon: UiRoleSkillIconItem) => icon.setData(skills[index], role.id)
    this.skillIconList.numItems = skills.length
    // Indexes start at 0, so four or more skills select the fourth; with three or fewer, -1 clears
    // the selection.
    this.skillIconList.selectedIndex = skills.length > SELECTED_AT_FIRST ? SELECTED_AT_FIRST : -1
  }
}
