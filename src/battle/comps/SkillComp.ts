import { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { SkillConditionDefine } from '#battle/comps/SkillConditionDefine'
import type { SkillEntry } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { battleTimeOf } from '#common/BattleTime'
import { listOf } from '#tables/listOf'
import { SkillConditionConfig } from '#tables/readers/SkillConditionConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'

/** The skills of a hero. */
export class SkillComp extends BaseComponent {
  static override readonly field = 'skillComp'

  /** The one that is being cast. */
  curSkillInfo: BattleSkillInfo | null | undefined = null
  readonly skillDic = new Map<number, BattleSkillInfo>()

  getSkillInfo(skillId: number | null | undefined): BattleSkillInfo | undefined {
    return this.skillDic.get(Number(skillId))
  }

  /** Returns undefined if the table has no such skill. */
  addSkill(entry: SkillEntry): BattleSkillInfo | undefined {
    const row = SkillConfig.inst.getTypeData(entry.skillId)
    if (!row) return undefined
    if (!this.skillDic.has(row.id)) this.skillDic.set(row.id, new BattleSkillInfo(row.id, row))
    this.updateSkill(entry)
    return this.getSkillInfo(row.id)
  }

  /** Values that are missing in the entry stay as they are. */
  updateSkill(entry: SkillEntry): void {
    const skill = this.getSkillInfo(entry.skillId)
    if (!skill) return
    if (entry.cdEndTime !== undefined) skill.endTime = battleTimeOf(entry.cdEndTime)
    if (entry.nextUseEndTime !== undefined) skill.nextUseEndTime = battleTimeOf(entry.nextUseEndTime)
    if (entry.startTime !== undefined) skill.startTime = battleTimeOf(entry.startTime)
    skill.status = entry.status ?? skill.status
    skill.handleEffects = entry.handleEffects ?? skill.handleEffects
    skill.lastUseItemId = entry.lastUseItemId ?? skill.lastUseItemId
    skill.curNum = entry.limitNum ?? skill.curNum
    skill.backTime = entry.backTime ?? skill.backTime
    skill.distance = entry.distance ?? skill.distance
    skill.remainTimes = entry.remainTimes ?? skill.remainTimes
    this.forbidByStages()
  }

  /** The skill that is triggered by the use of `skillId`, if there is one with such a condition. */
  checkUseByskillCondition(skillId: number, kind: string): { info: BattleSkillInfo } | undefined {
    for (const skill of this.skillDic.values()) {
      for (const id of listOf(skill.skillTypeData.conditions)) {
        const condition = SkillConditionConfig.inst.getTypeData(id)
        const info = condition?.conditionType === kind && SkillConditionDefine.scripts[condition.conditionScript]?.(this, skill, condition, skillId)
        if (info) return { info }
      }
    }
    return undefined
  }

  /** While a skill is in a later stage, the skills of its `forbidList` can't be used. */
  private forbidByStages(): void {
    for (const skill of this.skillDic.values()) {
      for (const id of listOf(skill.skillTypeData.forbidList)) this.getSkillInfo(id)?.isForbided.setFlagValue(skill, skill.status !== 0)
    }
  }
}
