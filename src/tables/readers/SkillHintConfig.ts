/*
 * Reads the `skillHint` table and picks out the rows of one role by going through the whole table
 * on each call.
 */
import type { GameModeID } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A picture that warns humans of a skill of the enemy `roleId`. */
export class SkillHintTypeData extends rowOf<'skillHint'>() {
  modes: GameModeID[] | null = []
}

export class SkillHintConfig extends BaseConfig<SkillHintTypeData> {
  declare static readonly inst: SkillHintConfig
  protected readonly typeDataClass = SkillHintTypeData

  getTypeDataByRoleId(roleId: number): SkillHintTypeData[] {
    // Several rows can share a role; without a match the result is an empty array.
    return Object.values(this.dic).filter((row) => row.roleId === roleId)
  }
}

registerTable('skillHint', SkillHintConfig)
