import type { GameModeID, RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const SKILL_SCORE = 1

/** Something that players score with in a battle: `score` each time, at most `limit` times. */
export class EvaluateTypeData extends rowOf<'evaluate'>() {
  modes!: GameModeID[] | null
  camp!: RoleType
  /** The only role that can do it; none: all roles can. */
  roleId!: number
  /** Values for the variables of `ruleDesc`. */
  condition!: Record<string, string | number> | null
  noShow = 0
  unitType = ''
  /** 1: its points are shown over the hero. */
  viewType = 0
}

export class EvaluateConfig extends BaseConfig<EvaluateTypeData> {
  declare static readonly inst: EvaluateConfig
  protected readonly typeDataClass = EvaluateTypeData

  getDataListByCamp(mode: GameModeID, camp: RoleType, roleId?: number, allCamps = false): EvaluateTypeData[] {
    return this.countingFor(mode, roleId).filter((row) => !row.noShow && (allCamps || row.camp === camp))
  }

  getSkillScoreDataList(mode: GameModeID, camp: RoleType, roleId?: number): EvaluateTypeData[] {
    return this.countingFor(mode, roleId).filter((row) => row.camp === camp && row.type === SKILL_SCORE)
  }

  /** The total of one player's record from the server: count and score by id. */
  getTotalScore(evaluation: Readonly<Record<number, readonly number[]>>): number {
    return Object.values(evaluation).reduce((total, [, score]) => total + score, 0)
  }

  private countingFor(mode: GameModeID, roleId: number | undefined): EvaluateTypeData[] {
    return this.dicList.filter((row) => listOf(row.modes).includes(mode) && (!roleId || !row.roleId || row.roleId === roleId))
  }
}

registerTable('evaluate', EvaluateConfig)
