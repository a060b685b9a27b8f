/** Actions of the caster's figure in the phases of a cast. */
import { registerScripts } from '#battle/context/ScriptDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'
import type { PhaseRecord } from '#battle/scripts/skillEffects'
import { skillEffectKey } from '#battle/scripts/skillEffects'
import { RoleType } from '#common/define/Enums'

/** Plays an action, at once or after some time. */
class Skill_Comm_1001 extends LastingScript<{ action_id?: number; after_time?: number }> {
  override readonly isSelfContained = true
  private delay = 0

  protected override start(): boolean {
    this.delay = this.m_pParam.after_time ?? 0
    return this.m_pParam.action_id === undefined || !this.m_pEntity.roleActionComp || this.step(0)
  }

  protected override step(sliceMs: number): boolean {
    const isDue = this.delay <= 0
    if (isDue) this.m_pEntity.roleActionComp?.setAction(this.m_pParam.action_id)
    this.delay -= sliceMs
    return isDue
  }
}

/** Plays an action after the present one. */
class Skill_Comm_1005 extends LastingScript<{ action_id?: number }> {
  override readonly isSelfContained = true

  protected override start(): boolean {
    return this.step()
  }

  protected override step(): boolean {
    const action = this.m_pEntity.roleActionComp
    if (action?.isActing) return false
    action?.setAction(this.m_pParam.action_id)
    return true
  }
}

type Outcome = 'hit' | 'noHit' | 'hitNoDamage'
type ResultParam = Partial<Record<`${Outcome}_${'action' | 'effectId'}` | 'pre_action', number>>

/** By `damageType`. */
const OUTCOMES: Readonly<Record<number, Outcome | undefined>> = { [-1]: 'noHit', 1: 'hit', 2: 'hitNoDamage' }

/** The attacker's reaction to a hit or a miss. With `pre_action`, it comes after the animation of his attack. */
class Skill_Result_1001 extends LastingScript<ResultParam, PhaseRecord | null, RoleEntity> {
  override readonly isSelfContained = true

  protected override start(): boolean {
    return this.step()
  }

  protected override step(): boolean {
    const { roleActionComp: action, displayComp } = this.m_pEntity
    const isActing = action.actionTypeData && !(action.isPlayed && displayComp.content.playComplete())
    if (isActing && 'pre_action' in this.m_pParam) return false
    if (this.m_pExData) this.react(this.m_pExData)
    return true
  }

  private react(result: PhaseRecord): void {
    const outcome = this.outcomeOf(result)
    if (!outcome) return
    const source = this.m_pEntity
    const actionId = Number(this.m_pParam[`${outcome}_action`])
    const effectId = Number(this.m_pParam[`${outcome}_effectId`])
    if (actionId > 0) source.roleActionComp.setAction(actionId)
    // The key doesn't contain the effect's id, so that the effect is removed when the skill starts again.
    if (effectId > 0) this.m_pCreator.createEffect(effectId, Object.assign(result, { source, key: skillEffectKey(source, result.skillId) }))
  }

  /** A hit that brings no soul is shown as a miss. */
  private outcomeOf({ damageType = 0, targetUid }: PhaseRecord): Outcome | undefined {
    const target = this.m_pCreator.getEntity(targetUid)
    const isSoulless = target && (target.roleType !== RoleType.HUMAN || target.attributeComp?.ghostHitEatSoul === false)
    return OUTCOMES[damageType] === 'hit' && isSoulless ? 'noHit' : OUTCOMES[damageType]
  }
}

registerScripts({ Skill_Comm_1001, Skill_Comm_1005, Skill_Result_1001 })
