/*
 * Builds the ghost's button panel, ties it to one role at a time and refreshes it every frame.
 * setEntity and reset both lead to bind(), which divides the role's skills among the skill, attack
 * and kill buttons and hands the role to the other parts. From then on OnEcsUpdate polls these
 * parts, while the kill button follows contact events and updateReamain. Door, top and kill button
 * get the role only if isOwnRole accepts it; the rest also show a role that the player merely
 * watches. onConstruct has to run first, since the other methods use the children it collects.
 */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { AimingButton } from '#battle/hud/controls/aim/AimingButton'
import type { BattleCancleBtn } from '#battle/hud/controls/aim/BattleCancleBtn'
import type { OperationBtn } from '#battle/hud/controls/buttons/OperationBtn'
import type { RunBtn } from '#battle/hud/controls/buttons/RunBtn'
import { GhostTopActions } from '#battle/hud/controls/ghost/GhostTopActions'
import { KillAction } from '#battle/hud/controls/ghost/KillAction'
import { isOwnRole } from '#battle/hud/controls/pieces/Reach'
import { ControlsLook, showSpaceHint } from '#battle/hud/controls/pieces/touchControls'
import type { BattleGhostAttackCom } from '#battle/hud/controls/skills/BattleGhostAttackCom'
import type { BattleGhostSkillItem } from '#battle/hud/controls/skills/BattleGhostSkillItem'
import type { BattleGhostItemComp } from '#battle/hud/controls/slots/BattleGhostItemComp'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { listOf } from '#tables/listOf'
import { selectPage } from '#widgets/selectPage'

/** x of the item slot if the role has only four skills: the place of the fifth. */
const ITEM_X_AS_FIFTH = 125

/** All controls of the ghost but the joystick. */
export class BattleGhostControlUI extends BaseBattleUI {
  private m_pMyEntity: RoleEntity | null = null
  private m_pSkillArr!: BattleGhostSkillItem[]
  /** The skill buttons, the one that the top button hosts, and the item slot. */
  private aiming!: AimingButton[]
  private item!: BattleGhostItemComp
  /**
   * The slot's x in the layout, kept so that bind() can undo the shift to ITEM_X_AS_FIFTH.
   */
  private itemX = 0
  private attackComp!: BattleGhostAttackCom
  private runBtn!: RunBtn
  private doorBtn!: OperationBtn
  private top!: GhostTopActions
  private kill!: KillAction

  override onConstruct(): void {
    super.onConstruct()
    // Touches between the controls go to the scene.
    this.opaque = false
    // This button belongs to the aiming buttons but not to m_pSkillArr: bind() gives it no skill,
    // and its update comes through the top button that hosts it.
    const extra = this.getChild<BattleGhostSkillItem>('skillItemEx0')
    extra.setIconBox(this.getChild('skillIconBoxEx0'), null)
    this.m_pSkillArr = [0, 1, 2, 3, 4].map((i) => this.getChild(`skillItem${i}`))
    for (const [i, button] of this.m_pSkillArr.entries()) button.setIconBox(this.getChild(`skillIconBox${i}`), this.getChild(`skillIconBg${i}`))
    this.item = this.getChild('item')
    this.itemX = this.item.x
    this.item.setIconBox(this.getChild('itemIconBox'), this.getChild('itemBg'))
    this.aiming = [...this.m_pSkillArr, extra, this.item]
    for (const button of this.aiming) button.setVisible(false)
    this.attackComp = this.getChild('attackComp')
    this.runBtn = this.getChild('runBtn')
    // Stays hidden until OnEcsUpdate finds the ghost disguised.
    this.runBtn.visible = false
    this.doorBtn = this.getChild('OperationBtn')
    // The second button may be missing from the layout; GhostTopActions then works without
    // recycling.
    this.top = new GhostTopActions(this.getChild('commOperationBtn'), this.findChild('tempBtn'))
    this.top.button.setSkillItem(extra)
    this.kill = new KillAction(this.getChild('killBtn'))
  }

  /**
   * An entity that isn't a ghost empties the panel. The ghost that is already bound is skipped, so
   * its contact listeners and kill interval aren't reset.
   */
  setEntity(entity: CoreEntity | null): void {
    if (entity !== this.m_pMyEntity) this.bind(entity?.isRole() && entity.roleType === RoleType.GHOST ? entity : null)
  }

  reset(): void {
    this.bind(null)
  }

  setCancelBtn(area: FuiObject): void {
    for (const button of this.aiming) button.setCancelBtn(area as BattleCancleBtn)
  }

  setUIScaleLayer(layer: FuiComponent): void {
    for (const button of this.aiming) button.setUIScaleLayer(layer)
  }

  setUiType(look: ControlsLook): void {
    selectPage(this, 'type', look)
    for (const button of [this.attackComp, this.runBtn]) showSpaceHint(button, look === ControlsLook.Playing)
  }

  reconnet(): void {
    this.item.reconnect()
  }

  /** Called when a human was downed, who may be within the ghost's reach. */
  updateReamain(): void {
    this.kill.update()
  }

  override OnEcsUpdate(elapsed: number): void {
    const role = this.m_pMyEntity
    if (!this.visible || !role?.isRole()) return
    // While disguised the ghost has the run button in place of the attack button. For the audience
    // this is false, so a spectator keeps seeing the attack button.
    const isDisguised = !GlobalValue.isAudience && hasRule(role, StatusDefine.STATUS_TYPE_SKILL_YIRONG)
    // Passed on every frame, so a change in the bag needs no event to reach the slot.
    this.item.setInfo(CombatApi.battleProxy.getRoleInfo(role.ownerBattleUserId)?.getItemByIndex(CombatDefine.BAG_TYPE_ITEM, 0))
    this.item.OnEcsUpdate(elapsed)
    this.attackComp.update()
    this.attackComp.visible = !isDisguised
    this.runBtn.visible = isDisguised
    if (isDisguised) this.runBtn.update()
    for (let i = 0; i < this.m_pSkillArr.length; i++) this.m_pSkillArr[i].ecsUpdate(role.attributeComp, elapsed)
    this.doorBtn.OnEcsUpdate()
    this.top.update()
    // Follows top.update(), which chooses the entity, so the button works with this frame's
    // choice.
    this.top.button.OnEcsUpdate(role.attributeComp, elapsed)
  }

  /**
   * Also called with null, which passes no role or no skill to each part and so clears the panel.
   */
  private bind(role: RoleEntity | null): void {
    const row = role?.attributeComp.roleTypeData
    // An id for which the role has no skill info is dropped, and the others keep the order of the
    // row.
    const skills = listOf(row?.skills).flatMap((id) => role?.skillComp.getSkillInfo(id) ?? [])
    const shown = skills.filter((skill) => !isKill(skill) && skill.skillTypeData.unShow !== 1)
    const steered = role && isOwnRole(role) ? role : null
    this.m_pMyEntity = role
    // Buttons beyond the end of the list get undefined: with three shown skills these are the
    // buttons 3 and 4.
    for (const [i, button] of this.m_pSkillArr.entries()) button.setData(shown[i], null, role)
    this.item.rest()
    // Exactly four shown skills leave the fifth place free, and the item moves there. With three
    // or five, or for the audience, it returns to its place in the layout.
    this.item.moveToX(shown.length === 4 && !GlobalValue.isAudience ? ITEM_X_AS_FIFTH : this.itemX)
    this.attackComp.setData(role?.skillComp.getSkillInfo(row?.norAttack), role)
    this.runBtn.setEntity(role)
    this.doorBtn.setRole(steered)
    this.top.setRole(steered)
    // Searched in skills, because shown no longer contains the kill skill.
    this.kill.setRole(steered, skills.find(isKill))
  }
}

function isKill({ skillTypeData }: BattleSkillInfo): boolean {
  return skillTypeData.skillType === TypeDefine.SKILL_TYPE_KILL
}

bindToBattleUi(BattleGhostControlUI, BATTLE_UI, 'GhostControlUI')
