/*
 * Fills one row of the skill list with what a skill is and does for a certain role. Name, type and
 * base cooldown come from the skill table, while the cooldown in seconds and the description are
 * worked out from the skill and the role together.
 */
import { SkillsubType, SkillType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { MyComponent } from '#framework/module/MyComponent'
import { EquipModel } from '#models/EquipModel'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { raisedSkillDesc } from '#widgets/features/roles/roleFacts'
import { showSkillIcon } from '#widgets/features/roles/roleLooks'
import { selectPage } from '#widgets/selectPage'

const TYPE_NAMES: Record<string, string> = { [SkillType.DRIVING_SKILL]: '主动', [SkillType.PASSIVE_SKILL]: '被动', [SkillType.NOR_ATTACK]: '普攻' }

const ICON_SCALE = 0.8

export class ChangeRoleSkillListItem extends MyComponent(FuiButton) {
  private iconContainer!: FuiComponent
  private txtSkillName!: FuiObject
  private txtSkillType!: FuiObject
  private txtCoolTime!: FuiObject
  private txtSkillDesc!: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    this.iconContainer.setScale(ICON_SCALE, ICON_SCALE)
  }

  setData(skillId: number, roleId: number): void {
    const skill = SkillConfig.inst.getTypeData(skillId)
    // An unknown skill leaves the row as it was, including any texts of an earlier skill.
    if (!skill) return
    // A skill of this subtype is labelled as an active one, whatever its own `skillType` says.
    const type = String(skill.skillSubType) === SkillsubType.MORE_SKILL ? SkillType.DRIVING_SKILL : skill.skillType
    const seconds = SkillConfig.inst.getUpgradedCD(skillId, EquipModel.inst.getAllDivDescMapByRole(roleId))
    showSkillIcon(this.iconContainer, skillId)
    this.txtSkillName.text = skill.name
    this.txtSkillType.text = `类型:${TYPE_NAMES[type] ?? ''}`
    // The table's cooldown decides whether the text appears, but the number in it is the upgraded
    // one.
    this.txtCoolTime.text = skill.CD ? tagged`冷却:[color=#5AE605]${StringUtil.stringToFixed(seconds, 2)}S[/color]` : ''
    this.txtSkillDesc.text = Tagged.of(raisedSkillDesc(skillId, roleId))
    selectPage(this, 'posC', !skill.CD)
  }
}
