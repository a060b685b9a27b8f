import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { IconBox } from '#battle/hud/pieces/IconBox'
import { BundleDefine } from '#common/define/Enums'
import { EquipModel } from '#models/EquipModel'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'
import { CommConfig } from '#tables/readers/CommConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'

/** Explains the skill that a player has just used with a role that is new to him. */
export class BattleSkillPromptUI extends FuiComponent {
  /** Whether the hint was shown already; it is shown only once. */
  isShowed = false
  private picture!: IconBox
  private closeTimer: TimerId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.picture = new IconBox(this.getChildByPath('icon/box'))
    this.getChild('closeBtn').node.on('touch-start', this.close, this)
  }

  setSkillInfo(skillId: number, roleId: number): void {
    const skill = SkillConfig.inst.getTypeData(skillId, false)
    if (!skill) {
      this.close()
      return
    }
    this.isShowed = true
    const desc = SkillConfig.inst.getUpgradedDesc(skillId, EquipModel.inst.getAllDivDescMapByRole(roleId))
    setTexts(this, { 'txtComp/skillName': skill.name, 'txtComp/skillDesc': Tagged.of(desc) })
    this.picture.show(BundleDefine.SKILL, skill.icon)
    CombatApi.scope.cancel(this.closeTimer)
    this.closeTimer = CombatApi.scope.once(() => this.close(), CommConfig.inst.twoSkillPromptShowTime)
  }

  private close(): void {
    CombatApi.scope.cancel(this.closeTimer)
    this.removeFromParent()
  }
}

bindToBattleChild(BattleSkillPromptUI, 'UISkin', 'skillPromptUI')
