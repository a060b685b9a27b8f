import { TypeDefine } from '#common/define/TypeDefine'
import type { Habit } from '#server/battle/bots/Bot'
import { Bot } from '#server/battle/bots/Bot'
import { chase, guardCoffers, investigate, kill, roam, search } from '#server/battle/bots/ghost'
import { arm, carryOn, crawl, escapeByDoor, fetch, flee, heal, hide, rescue, seekShelter, shoot, useKey } from '#server/battle/bots/human'
import type { Point } from '#server/battle/points'
import { distance } from '#server/battle/points'
import { isHuman } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import type { Seat } from '#server/battle/state'
import { BOTS } from '#server/battle/tuning'

/** In each turn a bot acts on the first habit of its list that applies. */
const GHOST: readonly Habit[] = [carryOn, kill, chase, investigate, guardCoffers, search, roam]
const HUMAN: readonly Habit[] = [crawl, flee, carryOn, escapeByDoor, rescue, heal, useKey, fetch, hide]
const HUMANS_BY_TYPE: Record<number, readonly Habit[] | undefined> = {
  [TypeDefine.BATTLE_TYPE_BATTLE_HUNTING]: [crawl, flee, carryOn, fetch, hide],
  [TypeDefine.BATTLE_TYPE_BATTLE_GROUND]: [crawl, seekShelter, shoot, carryOn, rescue, heal, arm, roam],
}

/** Plays the seats without a person, and those of persons who are gone. A bot sends a person's requests and is refused like one. */
export class Bots extends Rule {
  private readonly playing = new Map<Seat, Bot>()

  /** The other bots of its camp. */
  matesOf(bot: Bot): Bot[] {
    return [...this.playing.values()].filter((other) => other !== bot && other.seat.camp === bot.seat.camp)
  }

  /** The camp has been told of an enemy there. A bot keeps the nearer of two such places. */
  report(camp: number, pos: Point): void {
    for (const bot of this.playing.values()) {
      const isNearer = !bot.rumour || distance(bot.hero.pos, pos) < distance(bot.hero.pos, bot.rumour)
      if (bot.seat.camp === camp && isNearer) bot.rumour = pos
    }
  }

  /** The seats think in turn. */
  step(): void {
    const { seats, frame, quiet } = this.match
    for (const [i, seat] of seats.entries()) {
      if (quiet || seat.overTime !== null || !(seat.isBot || seat.isTakenOver)) {
        if (quiet) this.playing.get(seat)?.walker.stop()
        this.playing.delete(seat)
        continue
      }
      const bot = this.playing.get(seat) ?? new Bot(this.match, seat)
      this.playing.set(seat, bot)
      if ((frame + i) % BOTS.thinkEvery === 0) think(bot)
      else bot.walker.step()
    }
  }
}

export function think(bot: Bot): void {
  const habits = isHuman(bot.hero) ? (HUMANS_BY_TYPE[bot.match.plan.battleType] ?? HUMAN) : GHOST
  bot.look()
  if (!habits.some((habit) => habit(bot))) bot.walker.stop()
}
