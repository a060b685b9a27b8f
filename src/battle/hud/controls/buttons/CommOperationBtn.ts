import type { AttributeComp } from '#battle/comps/AttributeComp'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { SCENEELEMENT_SWITCH_STATUS } from '#battle/define/BattleEnums'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { hideButton, showTutorialHand } from '#battle/hud/controls/pieces/touchControls'
import type { BattleGhostSkillItem } from '#battle/hud/controls/skills/BattleGhostSkillItem'
import { NumberText } from '#battle/hud/pieces/NumberText'
import { onTouches } from '#battle/hud/pieces/touches'
import { passedTime } from '#common/BattleTime'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import { selectPage } from '#widgets/selectPage'

/** On this page the button is only the background of a skill button. */
const SKILL_PAGE = 8
const GENERATOR_ON_PAGE = 6
/** The entry of a role's `guideForbidAction` by which a tutorial forbids this button. */
const OPERATING = 1

const PAGES: Partial<Record<number, number>> = {
  [EntitySubType.Trap]: 0,
  [EntitySubType.SandStatue]: 0,
  [EntitySubType.GongStation]: 3,
  [EntitySubType.GhostBoy]: 4,
  [EntitySubType.ElectricGenerator]: 5,
  [EntitySubType.Chuansongdian]: SKILL_PAGE,
  [EntitySubType.Food]: 9,
  [EntitySubType.LaZu]: 10,
  [EntitySubType.GuanCai]: 11,
  [EntitySubType.God]: 12,
  [EntitySubType.EscapeDoor]: 13,
}

/** Shows the scene element or placed effect that its panel has chosen. For those of the ghost himself, it shows the button of their skill. */
export class CommOperationBtn extends FuiButton {
  private m_pEntity: CoreEntity | null = null
  private m_pSkillItem: BattleGhostSkillItem | null = null
  /** Id of the skill whose button this is; 0: none. */
  private skillId = 0
  private page!: FuiController
  private cdTxt!: NumberText

  override onConstruct(): void {
    super.onConstruct()
    this.page = this.getController('c1')
    this.cdTxt = new NumberText(this.getChild('cdTxt'))
    onTouches(this, this, () => showTutorialHand(this, false))
  }

  get isLocked(): boolean {
    return this.getController('forbid').selectedIndex === 1
  }

  get entity(): CoreEntity | null {
    return this.m_pEntity
  }

  /**
   * What the button operates. A first one plays the button's entrance, another kind or none hides the coffin's dialog. Set in every frame, because a
   * generator's switch and a statue's countdown change while the role stands there.
   */
  set entity(entity: CoreEntity | null) {
    if (entity !== this.m_pEntity) this.changeEntity(entity)
    if (!entity) return
    const wait = entity.subType === EntitySubType.God ? (entity.sceneElementComp?.endTime ?? 0) - passedTime() : 0
    const isWaiting = wait >= 1000
    const isForbidden = CombatApi.battleProxy.getRoleInfo(entity.ownerBattleUserId)?.guideForbidAction?.includes(OPERATING)
    this.page.selectedIndex = pageOf(entity) ?? this.page.selectedIndex
    this.cdTxt.field.visible = isWaiting
    if (isWaiting) this.cdTxt.showSeconds(wait)
    selectPage(this, 'forbid', isWaiting || !!isForbidden)
  }

  setSkillItem(button: BattleGhostSkillItem): void {
    this.m_pSkillItem = button
    button.noScale = true
  }

  OnEcsUpdate(attributes: AttributeComp, elapsed: number): void {
    if (this.skillId) this.m_pSkillItem?.ecsUpdate(attributes, elapsed)
  }

  private changeEntity(entity: CoreEntity | null): void {
    this.m_pEntity = entity
    if (!entity && this.skillId) CombatApi.hud(EcsDefine.HUD_MAP_SELECT_POS_UI)?.hide(this.skillId)
    if (!entity || pageOf(entity) !== this.page.selectedIndex) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.hideGuanCaiUI()
    this.hostSkill(entity && pageOf(entity) === SKILL_PAGE ? entity : null)
    if (!entity) hideButton(this)
    else if (!this.visible) {
      this.visible = true
      this.getTransition('t0').play()
      showTutorialHand(this, true)
    }
  }

  private hostSkill(effect: CoreEntity | null): void {
    const role = CombatApi.viewEntity
    this.skillId = effect?.skillItemEffectComp?.skillEffectTypeData.useSkillId ?? 0
    const exData = effect?.subType === EntitySubType.SandStatue ? { effectUid: effect.key } : { title: '点击目标月井进行传送' }
    this.m_pSkillItem?.setData(role?.skillComp?.getSkillInfo(this.skillId), exData, role)
    if (this.skillId) this.m_pSkillItem?.setPlayShow()
  }
}

function pageOf({ subType, ownerBattleUserId, sceneElementComp }: CoreEntity): number | undefined {
  if (subType === EntitySubType.SandStatue && isViewedUser(ownerBattleUserId)) return SKILL_PAGE
  const isOn = subType === EntitySubType.ElectricGenerator && sceneElementComp?.status === SCENEELEMENT_SWITCH_STATUS.OPEN
  return isOn ? GENERATOR_ON_PAGE : PAGES[subType]
}

bindToBattleChild(CommOperationBtn, 'HumanControlUI', 'commOperationBtn')
bindToBattleChild(CommOperationBtn, 'GhostControlUI', 'commOperationBtn')
