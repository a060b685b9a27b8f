/** Scripts that change the speed of an animation, so that it ends together with its phase. */
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { EffectEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { LastingScript } from '#battle/scripts/LastingScript'
import type { PhaseRecord } from '#battle/scripts/skillEffects'
import { showSkillEffect } from '#battle/scripts/skillEffects'
import { passedTime } from '#common/BattleTime'
import { TypeDefine } from '#common/define/TypeDefine'
import { Log } from '#common/Log'
import type { RoleActionTypeData } from '#tables/readers/RoleActionConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

const MISPLACED = '可能是配置的脚本位置不对！'

/** Changes the speed of the animation of `effect`, or in subclasses of another one. */
class StretchScript<Param> extends LastingScript<Param, PhaseRecord | null, RoleEntity> {
  override readonly isSelfContained = true
  protected readonly effect = new Held<EffectEntity>()
  /** The wanted length of the animation, in ms. */
  protected time = 0

  protected override step(): boolean {
    const skin = this.effect.entity?.displayComp.content
    return !skin || this.stretch(skin)
  }

  /** Returns false while the skeleton is loading. */
  protected stretch(skin: SceneSprite): boolean {
    const state = skin.animationState
    if (state) state.timeScale = (state.totalTime * 1000) / this.time
    return state !== null
  }

  /** Sets `time` to the rest of the wind-up. Returns false if that is over already, as after a late push. */
  protected timeWindUp(totalTime: number | undefined): boolean {
    if (!totalTime) return false
    const skills = this.m_pEntity.skillComp
    const skill = skills?.getSkillInfo(this.m_pExData?.skillId)
    if (skill) this.time = totalTime - (passedTime() - skill.singingStartTime)
    else Log.e(this.scriptName, `脚本${this.scriptName} 错误！！，${skills ? MISPLACED : 'skillComp为null！'}`)
    return this.time > 0
  }
}

/** The action of a wind-up. */
class Skill_Swing_1001 extends StretchScript<{ totalTime?: number; action_id?: number }> {
  private action: RoleActionTypeData | null = null

  protected override start(): boolean {
    if (!this.timeWindUp(this.m_pParam.totalTime)) return true
    const { roleActionComp } = this.m_pEntity
    roleActionComp.setAction(this.m_pParam.action_id)
    this.action = roleActionComp.actionTypeData
    return false
  }

  protected override step(): boolean {
    const { roleActionComp, displayComp } = this.m_pEntity
    if (!this.action || roleActionComp.actionTypeData !== this.action) return true
    // Figures start their actions only in the last slice of a tick.
    if (!roleActionComp.isPlayed || !displayComp.content.animationState) return false
    return displayComp.content.curretnAnimationName !== this.action.name || this.stretch(displayComp.content)
  }
}

/** The effect of a wind-up. */
class Skill_Swing_1002 extends StretchScript<{ totalTime?: number; effect_id?: number; offset?: number }> {
  protected override start(): boolean {
    const { totalTime, effect_id, offset } = this.m_pParam
    const cast = this.m_pExData
    if (!this.timeWindUp(totalTime) || !cast) return true
    if (offset) {
      const facing = CombatMath.deg2Rad((720 - 90 - this.m_pEntity.displayComp.angle) % 360)
      cast.offsetX = Math.floor(Math.cos(facing) * offset)
      cast.offsetY = -Math.floor(Math.sin(facing) * offset)
    }
    return !this.effect.hold(showSkillEffect(effect_id, this.m_pEntity, cast))
  }
}

/** An effect that ends `time` ms after the start of the skill, or of its stage `status`. */
class Skill_End_1001 extends StretchScript<{ effect_id?: number; time?: number; status?: number }> {
  protected override start(): boolean {
    const skillId = this.getSkillId()
    if (!skillId) return true
    const skill = this.m_pEntity.skillComp.getSkillInfo(skillId)
    if (!skill) return this.fail(MISPLACED)
    this.time = Number(this.m_pParam.time) - (passedTime() - skill.startTime)
    if (!(this.time > 0)) return true
    return !this.effect.hold(showSkillEffect(this.m_pParam.effect_id, this.m_pEntity, this.m_pExData)) && this.fail('配置的effect_id不存在')
  }

  private getSkillId(): number | undefined {
    const { status } = this.m_pParam
    const skillId = this.m_pExData?.skillId
    if (!status || !skillId) return skillId
    const row = SkillConfig.inst.getTypeData(skillId)
    if (row?.skillSubType !== TypeDefine.SKILL_SUB_TYPE_MORE) return row?.id
    if (row.nextSkillIdList && row.nextSkillIdList.length < status) this.fail('status配置错误')
    return row.nextSkillIdList?.[status - 1]
  }

  private fail(reason: string): true {
    Log.e(this.scriptName, `脚本Skill_End_1001错误！！${reason}`)
    return true
  }
}

registerScripts({ Skill_Swing_1001, Skill_Swing_1002, Skill_End_1001 })
