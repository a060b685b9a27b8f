import { RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { COFFER_PLACES, castOf } from '#content/trials/trials'
import { Standard } from '#server/battle/modes/Standard'
import type { Point } from '#server/battle/points'
import type { Outcome, Seat } from '#server/battle/state'
import { TRIAL } from '#server/battle/tuning'

/** A battle that the client directs step by step. It has fixed heroes and the coffers, but no other boxes, its bots do nothing, and no rule decides it. */
export class Trial extends Standard {
  override setUp(): void {
    const { plan, seats, ground, heroes, boxes } = this.match
    this.match.quiet = true
    this.fields = { ATtaskId: plan.taskId }
    for (const { guideUid, element = 0, pos } of castOf(plan.taskId) ?? []) {
      const seat = seats.find((one) => one.guideUid === guideUid)!
      seat.element = element
      heroes.spawn(seat, pos)
      this.giveChosenItems(seat)
    }
    for (const [i, place] of COFFER_PLACES.entries()) boxes.addCoffer(ground.places.coffer[place], i + 1)
  }

  override begin(): void {}

  override wentDown(): void {}

  /** A trial ends by itself only when its player has been away for long, so that it doesn't occupy a match for ever. */
  override outcome(): Outcome | null {
    const { seats, time } = this.match
    const isDeserted = seats.some(({ awaySince }) => time - (awaySince ?? time) >= TRIAL.away)
    return isDeserted ? { teamResult: { [RoleType.HUMAN]: BattleResult.CALLED_OFF, [RoleType.GHOST]: BattleResult.CALLED_OFF }, winners: [] } : null
  }

  /** Puts the key on the ground at `pos`, or without `pos` into the bag. */
  giveKey(seat: Seat, color: number, pos?: Point): void {
    const { bags } = this.match
    const key = this.keyRow && bags.newItem(this.keyRow, color)
    if (key && pos) bags.putDown(key, pos)
    else if (key) bags.add(seat, key)
  }
}
