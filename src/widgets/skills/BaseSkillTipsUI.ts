/*
 * Fills a skill panel with texts from the skill table, adjusted by the equipment bonuses of the
 * given role. Each showSkillInfo call refills the panel and sets anew which events on the root's
 * node close it; the first such event takes the listeners off and hides the panel.
 */
import { CommTranslater } from '#common/define/CommTranslater'
import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import { EquipModel } from '#models/EquipModel'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { Tagged } from '#platform/ui/text/Tagged'
import { SkillConfig } from '#tables/readers/SkillConfig'

/** Events of the root's node. Unlike the UI's own events, they are also sent in battles. */
const RELEASES = ['touch-end', 'touch-cancel']
const MOVE = 'touch-move'

/** Explains a skill. Its numbers include the bonuses of the role's equipment. */
export class BaseSkillTipsUI extends BaseWindow {
  constructor() {
    super(UIDefine.commui, 'SkillInfoPanel')
    this.showModal = false
    this.centerDisplay = false
    this.touchable = false
    this.createContent(null, false)
  }

  showSkillInfo(skillId: number, roleId: number, closeOnRelease: boolean, closeOnMove = false): void {
    this.fill(skillId, roleId)
    // Listeners of an earlier call must go first: after a call with closeOnMove, a later one
    // without it would otherwise still close on a move.
    this.removeEvent()
    const { node } = FuiRoot.inst
    if (closeOnRelease) for (const release of RELEASES) node.on(release, this.onTouchEnd, this)
    if (closeOnMove) node.on(MOVE, this.onTouchMove, this)
  }

  private fill(skillId: number, roleId: number): void {
    const skills = SkillConfig.inst
    const skill = skills.getTypeData(skillId)
    const bonuses = EquipModel.inst.getAllDivDescMapByRole(roleId)
    const part = (name: string) => this.getComponent(name)
    part('txtSkillName').text = skill?.name
    part('txtType').text = CommTranslater.getSkillTypeName(String(skill?.skillType))
    part('txtDesc').text = Tagged.of(skills.getUpgradedDesc(skillId, bonuses))
    // Rounded, because sums of fractions have many decimals.
    part('txtCdValue').text = `${Number(skills.getUpgradedCD(skillId, bonuses).toFixed(2))}S`
    // Judged by the table's CD, not the upgraded one, so a cooldown that bonuses bring down to 0
    // still shows as "0S".
    for (const name of ['txtCD', 'txtCdValue']) part(name).visible = !!skill?.CD
    // Callers may position the panel by its width and height right afterwards.
    this.ensureSize()
  }

  onTouchEnd(): void {
    this.removeEvent()
    this.hide()
  }

  onTouchMove(): void {
    this.removeEvent()
    this.hide()
  }

  /**
   * Takes off both kinds of listener, whichever were added, so no flags need to be kept.
   */
  protected override removeEvent(): void {
    const { node } = FuiRoot.inst
    for (const release of RELEASES) node.off(release, this.onTouchEnd, this)
    node.off(MOVE, this.onTouchMove, this)
  }
}
