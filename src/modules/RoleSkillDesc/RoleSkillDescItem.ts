/*
 * Fills one row of a skill list with a heading, a description and an icon. The list's renderer
 * calls setData with a skill id and the role, because the description depends on both.
 */
import { CommTranslater } from '#common/define/CommTranslater'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { raisedSkillDesc } from '#widgets/features/roles/roleFacts'
import { showSkillIcon } from '#widgets/features/roles/roleLooks'

export class RoleSkillDescItem extends MyFuiComponent {
  private txtKillName!: FuiObject
  private txtKillDesc!: FuiObject
  private box!: FuiComponent

  setData(skillId: number, role: RoleTypeData): void {
    const skill = SkillConfig.inst.getTypeData(skillId)
    // An id without a table row changes nothing in the item.
    if (!skill) return
    const kind = CommTranslater.getSkillTypeName(String(skill.skillType)) ?? ''
    // Only the first 能 is dropped: a kind of 技能 becomes 技, and a skill X reads 技·X. Without a kind
    // the heading starts with the dot.
    this.txtKillName.text = `${kind.replace('能', '')}·${skill.name}`
    this.txtKillDesc.text = Tagged.of(raisedSkillDesc(skillId, role.id))
    showSkillIcon(this.box, skillId)
  }
}
