/** Actions and effects at the start or the end of a status. */
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { removeSkillEffects } from '#battle/scripts/skillEffects'
import { StatusScript } from '#battle/scripts/status/StatusScript'
import { RoleType } from '#common/define/Enums'

enum Audience {
  Adder = 1,
  Humans,
  Ghost,
}

/** Shows an effect on the role that has triggered the status. */
class status_1002 extends StatusScript<{ effect_id?: number; type?: Audience }> {
  override readonly isSelfContained = true

  protected override start(): boolean {
    const { effect_id, type } = this.m_pParam
    const adderKey = this.m_pExData?.addHeroUid
    const source = this.m_pCreator.getEntity(this.m_pExData?.triggerHeroUid || null)
    const admitsViewer = () => isAdmitted(type, adderKey)
    if (source) this.removeWithStatus(this.m_pCreator.createEffect(effect_id, { source, admitsViewer }))
    return true
  }
}

function isAdmitted(type: Audience | undefined, adderKey: string | undefined): boolean {
  const viewer = CombatApi.viewEntity
  switch (type) {
    case Audience.Adder:
      return viewer?.key === adderKey
    case Audience.Humans:
      return viewer?.roleType === RoleType.HUMAN
    case Audience.Ghost:
      return viewer?.roleType === RoleType.GHOST
    default:
      return true
  }
}

/** Plays an action at the end of the status. While the status lasts, the script is only removed for that of another status, whose own action goes on. */
class status_1003 extends StatusScript<{ action_id?: number }> {
  protected override release(): void {
    const status = this.m_pExData
    if (!status || this.m_pEntity.statusComp.getBuff(status.id) !== status) this.m_pEntity.roleActionComp.setAction(this.m_pParam.action_id)
  }
}

/** Removes a skill's effects at the end of the status. */
class status_1004 extends StatusScript<{ skill_id?: number; effect_list?: number[] }> {
  protected override release(): void {
    removeSkillEffects(this.m_pEntity, this.m_pParam.skill_id, this.m_pParam.effect_list)
  }
}

/** Plays an action at the start of the status. */
class status_1005 extends StatusScript<{ action_id?: number }> {
  override readonly isSelfContained = true

  protected override start(): boolean {
    this.m_pEntity.roleActionComp.setAction(this.m_pParam.action_id)
    return true
  }
}

registerScripts({ status_1002, status_1003, status_1004, status_1005 })
