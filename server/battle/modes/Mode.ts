import type { BattleTitleId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import type { Point } from '#server/battle/points'
import { Rule } from '#server/battle/rules/Rule'
import type { Hero, Outcome, Seat } from '#server/battle/state'
import { LIFE } from '#server/battle/tuning'
import { rowOf } from '#server/tables'

/** Something that gives a player a score. The last two: a skill or an item has hindered an opponent. */
export type Feat = 'key' | 'stage' | 'rescue' | 'hit' | 'down' | 'elimination' | 'hiding' | 'humanSkill' | 'ghostSkill'

/** A kind of battle: how it begins, what happens at which time, and when it ends. */
export abstract class Mode extends Rule {
  /** ms after which it is over at the latest. */
  abstract readonly length: number
  readonly allowsRescue: boolean = true
  /** Whether the last human may escape. */
  readonly hasEscapeDoors: boolean = true
  /** The fields of the snapshot that only this mode has. */
  fields: Body = {}
  /** Rank by camp, where teams are ranked. */
  readonly teamRank: Record<number, number> = {}
  /** Players whose battle has ended while the others play on; the host takes them out. */
  readonly dismissed: Seat[] = []
  /** Rows of `evaluate`. */
  protected abstract readonly scores: Partial<Record<Feat, number>>

  /** Before the first snapshot. */
  abstract setUp(): void
  /** In the first frame. */
  abstract begin(): void
  /** null while the match goes on. */
  abstract outcome(): Outcome | null
  /** The title of the winning side's best player. */
  abstract mvpTitle(seat: Seat): BattleTitleId

  step(): void {}
  wentOut(_hero: Hero): void {}
  rescuerChanged(_hero: Hero): void {}
  /** Called when a bot begins or stops chasing the hero. */
  chaseChanged(_hero: Hero, _isChased: boolean): void {}

  /** Whether the rules ask the hero to stand still somewhere. */
  isHider(_hero: Hero): boolean {
    return false
  }

  /** The downed heroes whom the ghost may kill. */
  killable(): Hero[] {
    return []
  }

  /** More fields of the player's entry in the settlement. */
  summaryOf(_seat: Seat): Body {
    return {}
  }

  wentDown(hero: Hero, by?: Seat): void {
    if (hero.timesRescued >= LIFE.maxRescues) this.match.life.eliminate(hero, by)
  }

  credit(feat: Feat, seat: Seat): void {
    this.match.talk.showStickerFor(seat, feat)
    const row = rowOf('evaluate', this.scores[feat])
    if (!row) return
    const { id: evaluateId, score = 0, limit } = row
    const [count, sum] = seat.evaluate[evaluateId] ?? [0, 0]
    if (limit && count >= limit) return
    seat.evaluate = { ...seat.evaluate, [evaluateId]: [count + 1, sum + score] }
    this.match.push('BATTLE_EVALUATE', { userID: seat.userID, evaluateId, score, curScore: sum + score })
    // The client doesn't add scores up, so it also gets the total.
    this.match.push('BATTLE_USER_ATTRIB_UPDATE', { userID: seat.userID, evaluate: seat.evaluate })
  }

  protected get camps(): number[] {
    return [...new Set(this.match.seats.map(({ camp }) => camp))]
  }

  protected teamScore(camp: number): number {
    return this.match.campOf(camp).reduce((sum, seat) => sum + scoreOf(seat), 0)
  }

  /** Team-mates stand side by side on their team's place. */
  protected teamPlaceOf(seat: Seat): Point {
    const places = this.match.ground.places.human
    const { x, y } = places[this.camps.indexOf(seat.camp) % places.length]
    return { x: x + 30 * this.match.campOf(seat.camp).indexOf(seat), y }
  }

  protected giveChosenItems(seat: Seat): void {
    const { bags } = this.match
    for (const row of (seat.itemIds ?? []).flatMap((id) => rowOf('item', id) ?? [])) bags.add(seat, bags.newItem(row))
  }

  protected addItemBoxes(count: number): void {
    for (let i = 0; i < count; i++) this.match.boxes.addItemBox()
  }
}

export function scoreOf({ evaluate }: Seat): number {
  return Object.values(evaluate).reduce((sum, [, score]) => sum + score, 0)
}
