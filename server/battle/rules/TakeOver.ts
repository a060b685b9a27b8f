import { areaAt } from '#server/battle/Ground'
import { hearsHeartbeat, isDisguised, isHidden, isHuman, isStanding, isUnder } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { isPractice } from '#server/battle/seating'
import type { Hero, Seat } from '#server/battle/state'
import { TAKE_OVER } from '#server/battle/tuning'

const TAKEN_OVER = { content: '系统检测到您很长一段时间没有操作，已经自动帮您托管。', button: '我回来了' }
/** Stays on the screen until its button is tapped, also when the bot has begun to play, so its words hold for both. */
const WARNING = { content: '您很长一段时间没有操作了，系统会帮您托管，直到您点一下按钮。', button: '我还在' }

/** A bot plays for a person who is gone or does nothing. */
export class TakeOver extends Rule {
  onDisconnect(seat: Seat): void {
    // A connection may be lost again before the player is back in the match.
    seat.awaySince ??= this.match.time
    if (!seat.isTakenOver) this.standStill(seat)
  }

  /** He plays on at once, unless the bot had begun because he did nothing: then he has to say that he is back. */
  onReconnect(seat: Seat): void {
    const { awaySince, idleSince } = seat
    if (awaySince !== null && awaySince - idleSince < TAKE_OVER.idle) this.end(seat)
    seat.awaySince = null
    seat.idleSince = this.match.time
  }

  /** The player has left for good. */
  onLeave(seat: Seat): void {
    seat.hasFled = true
    this.begin(seat)
  }

  end(seat: Seat): void {
    if (!seat.isTakenOver || seat.hasFled) return
    seat.isTakenOver = false
    this.standStill(seat)
    this.match.push('BATTLE_USER_ATTRIB_UPDATE', { userID: seat.userID, isAiTakeOver: 0 })
  }

  step(): void {
    const { seats, plan, time, quiet } = this.match
    if (isPractice(plan.battleType)) return
    for (const seat of seats) {
      if (seat.isBot || seat.isTakenOver || seat.overTime !== null) continue
      if (quiet || this.isBusy(seat.hero)) seat.idleSince = time
      const idle = time - seat.idleSince
      if (idle >= TAKE_OVER.idle || time - (seat.awaySince ?? time) >= TAKE_OVER.away) {
        this.begin(seat)
        this.match.push('BATTLE_ILLEGAL_WARNING', TAKEN_OVER, [seat])
      } else if (idle >= TAKE_OVER.warning && seat.warnedFor !== seat.idleSince) {
        seat.warnedFor = seat.idleSince
        this.match.push('BATTLE_ILLEGAL_WARNING', WARNING, [seat])
      }
    }
  }

  /** Whoever hides, works, waits for help, hears the ghost or can't move has a reason to stand still. */
  private isBusy(hero: Hero): boolean {
    if (hero.task || hero.isHeld || !isStanding(hero) || this.match.mode.isHider(hero)) return true
    const isCovered = isHidden(hero) || isUnder(hero, 'STATUS_TYPE_DIVE') || isDisguised(hero)
    if (isCovered || areaAt(this.match.ground.grass, hero.pos)) return true
    return isHuman(hero) && this.match.seats.some(({ hero: other }) => !isHuman(other) && hearsHeartbeat(hero, other))
  }

  private begin(seat: Seat): void {
    if (seat.isTakenOver) return
    seat.isTakenOver = true
    this.match.push('BATTLE_USER_ATTRIB_UPDATE', { userID: seat.userID, isAiTakeOver: 1 })
  }

  private standStill({ hero }: Seat): void {
    this.match.stamina.stopRun(hero)
    this.match.moves.halt(hero)
  }
}
