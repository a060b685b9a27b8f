import { isStanding } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { isPractice } from '#server/battle/seating'
import type { Seat } from '#server/battle/state'
import { TAKE_OVER } from '#server/battle/tuning'

const WARNING = { content: '系统检测到您很长一段时间没有操作，已经自动帮您托管。', button: '我回来了' }

/** A bot plays for a person who is gone or does nothing. */
export class TakeOver extends Rule {
  lost(seat: Seat): void {
    seat.awaySince = this.match.time
    if (!seat.isTakenOver) this._standStill(seat)
  }

  found(seat: Seat): void {
    seat.awaySince = null
    seat.idleSince = this.match.time
  }

  /** The player has left for good. */
  flee(seat: Seat): void {
    seat.hasFled = true
    this._begin(seat)
  }

  end(seat: Seat): void {
    if (!seat.isTakenOver || seat.hasFled) return
    seat.isTakenOver = false
    seat.idleSince = this.match.time
    this._standStill(seat)
    this.match.push('BATTLE_USER_ATTRIB_UPDATE', { userID: seat.userID, isAiTakeOver: 0 })
  }

  step(): void {
    const { seats, plan, time, quiet } = this.match
    if (isPractice(plan.battleType)) return
    for (const seat of seats) {
      const { hero, awaySince } = seat
      if (seat.isBot || seat.isTakenOver || seat.overTime !== null) continue
      if (quiet || hero.task || hero.isHeld || !isStanding(hero)) seat.idleSince = time
      if (time - seat.idleSince < TAKE_OVER.idle && time - (awaySince ?? time) < TAKE_OVER.away) continue
      this._begin(seat)
      this.match.push('BATTLE_ILLEGAL_WARNING', WARNING, [seat])
    }
  }

  private _begin(seat: Seat): void {
    if (seat.isTakenOver) return
    seat.isTakenOver = true
    this.match.push('BATTLE_USER_ATTRIB_UPDATE', { userID: seat.userID, isAiTakeOver: 1 })
  }

  private _standStill({ hero }: Seat): void {
    this.match.stamina.stopRun(hero)
    this.match.moves.halt(hero)
  }
}
