import { GradeType, RoleType } from '#common/define/Enums'
import type { IBattleSettlement } from '#common/define/settlement'
import { Star1Config } from '#tables/readers/Star1Config'
import { ownEntry } from '#widgets/features/results/record'

export interface Grade {
  stars: number
  /** Within the current star. */
  score: number
}

export interface GradeChange {
  kind: GradeType
  before: Grade
  after: Grade
  change: number
}

/** The change of the grade on the side that was played. */
export function gradeChangeOf(record: IBattleSettlement): GradeChange {
  const data = record.settlementData ?? {}
  const side = ownEntry(record)?.camp === RoleType.HUMAN ? 'Human' : 'Ghost'
  const gradeOf = (age: 'old' | 'new') => ({ stars: data[`${age}${side}Star`] ?? 0, score: data[`${age}${side}StarScore`] ?? 0 })
  const kind = side === 'Human' ? GradeType.FiveEle : GradeType.Judge
  return { kind, before: gradeOf('old'), after: gradeOf('new'), change: data.dropList?.changeStarScore ?? 0 }
}

export function signed(change: number): string {
  return change > 0 ? `+${change}` : String(change)
}

/** Converts a changing score into stars of the ranked mode. */
export class StarCounter implements Grade {
  stars: number
  score: number
  private moved = 0

  constructor(
    from: Grade,
    private readonly onStep: (from: number, step: 1 | -1) => void,
  ) {
    this.stars = from.stars
    this.score = from.score
  }

  /** The score that fills the current star. */
  get full(): number {
    return Star1Config.inst.getDataByStar(this.stars)?.starScore || Number.POSITIVE_INFINITY
  }

  /** Moves the score to that distance from the start, and reports every star on the way. */
  moveTo(moved: number): void {
    this.score += moved - this.moved
    this.moved = moved
    while (this.score >= this.full) {
      this.score -= this.full
      this.onStep(this.stars++, 1)
    }
    while (this.score < 0 && this.stars > 0) {
      this.onStep(this.stars--, -1)
      this.score += this.full
    }
    this.score = Math.max(0, this.score)
  }
}
