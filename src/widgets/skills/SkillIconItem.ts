/*
 * Shows a skill's picture and, when touched, requests a tips panel for the same skill and role and
 * places it above the icon. setData needs the picture slot that onConstruct creates, so it must
 * come later.
 */
import { BundleDefine } from '#common/define/Enums'
import { bindToCommUi } from '#framework/load/uiClasses'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { PictureSlot } from '#widgets/pictures/PictureSlot'

/** The icon of a skill on the screens of the lobby. While it is pressed, it shows tips about the skill. */
export class SkillIconItem extends FuiButton {
  showTips = true
  skillId = 0
  roleId = 0

  private picture!: PictureSlot

  override onConstruct(): void {
    super.onConstruct()
    this.picture = new PictureSlot(this.getChild('iconContainer'))
    this.on(FuiEvents.TOUCH_BEGIN, this.explain, this)
  }

  setData(skillId: number, roleId: number): void {
    this.skillId = skillId
    this.roleId = roleId
    const skill = SkillConfig.inst.getTypeData(skillId)
    // A reused item would otherwise keep the picture of its former skill when the new id isn't in
    // the table.
    if (skill) this.picture.load(BundleDefine.SKILL, skill.icon)
    else this.picture.clear()
  }

  private explain(): void {
    if (!this.showTips || !this.skillId) return
    const panel = GameTextTipsMgr.getInstance().createSkillInfoPanel(this.skillId, this.roleId)
    const { x, y } = this.localToGlobal()
    // The panel ends where the icon begins: y 500 and height 180 give 320.
    panel?.setPosition(x, y - panel.height)
  }
}

bindToCommUi(SkillIconItem, 'SkillIconItem')
