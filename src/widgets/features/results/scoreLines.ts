import type { GameModeID } from '#common/define/Enums'
import type { SettlementUser } from '#common/define/settlement'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged } from '#platform/ui/text/Tagged'
import type { EvaluateTypeData } from '#tables/readers/EvaluateConfig'
import { EvaluateConfig } from '#tables/readers/EvaluateConfig'

/** `type` of the table's rows. */
export enum EvaluateType {
  /** All of these are added up in one line. */
  Skill = 1,
  /** Its line shows the third number of the value, not the count. */
  Measured = 2,
}

export interface ScoreLine {
  name: TextValue
  unit: string
  count: number
  score: number
  maxScore: number
}

/** A line for each event that counts for the player's side, except those of skills. */
export function eventLines({ mode, roleType, evaluate }: SettlementUser): ScoreLine[] {
  const rows = EvaluateConfig.inst.getDataListByCamp(mode as GameModeID, roleType).filter(({ type }) => type !== EvaluateType.Skill)
  return rows.map((row) => {
    const [count = 0, , measured = 0] = evaluate?.[row.id] ?? []
    const score = row.score * Math.min(count, row.limit)
    return { name: Tagged.of(row.desc), unit: row.unitType, count: row.type === EvaluateType.Measured ? measured : count, score, maxScore: maxScoreOf(row) }
  })
}

/** The scores come from the server. */
export function skillLine({ mode, roleType, roleID, evaluate }: SettlementUser): ScoreLine {
  const line = { name: '对抗技巧', unit: '次', count: 0, score: 0, maxScore: 0 }
  for (const row of EvaluateConfig.inst.getSkillScoreDataList(mode as GameModeID, roleType, roleID)) {
    const [count = 0, score = 0] = evaluate?.[row.id] ?? []
    line.count += count
    line.score += score
    line.maxScore += maxScoreOf(row)
  }
  return line
}

function maxScoreOf({ score, limit }: EvaluateTypeData): number {
  return score * limit
}
