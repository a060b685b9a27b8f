import { TypeDefine } from '#common/define/TypeDefine'
import type { Behavior } from '#server/battle/bots/Bot'
import { Bot } from '#server/battle/bots/Bot'
import { chase, guardCoffers, investigate, kill, roam, search } from '#server/battle/bots/ghost'
import { collectItems, continueTask, crawl, escapeByDoor, fetch, flee, heal, hide, rescue, seekShelter, shoot, useKey } from '#server/battle/bots/human'
import type { Point } from '#server/battle/points'
import { distance } from '#server/battle/points'
import { isHuman } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import type { Hero, Seat } from '#server/battle/state'
import { BOTS } from '#server/battle/tuning'

/** Behaviors in the order in which a bot tries them. In each turn it does the first one that applies. */
const GHOST: readonly Behavior[] = [continueTask, kill, chase, investigate, guardCoffers, search, roam]
const HUMAN: readonly Behavior[] = [crawl, flee, continueTask, escapeByDoor, rescue, heal, useKey, fetch, hide]
const HUMANS_BY_TYPE: Record<number, readonly Behavior[] | undefined> = {
  [TypeDefine.BATTLE_TYPE_BATTLE_HUNTING]: [crawl, flee, continueTask, fetch, hide],
  [TypeDefine.BATTLE_TYPE_BATTLE_GROUND]: [crawl, seekShelter, shoot, continueTask, rescue, heal, collectItems, roam],
}

/** Plays for seats without a person, and for persons who are away. Bots send the same requests as persons, and can be refused like them. */
export class Bots extends Rule {
  private readonly playing = new Map<Seat, Bot>()

  /** The other bots of its camp. */
  matesOf(bot: Bot): Bot[] {
    return [...this.playing.values()].filter((other) => other !== bot && other.seat.camp === bot.seat.camp)
  }

  /** Tells the camp's bots of an enemy at that place. A bot remembers the nearer of two such places. */
  report(camp: number, pos: Point): void {
    for (const bot of this.playing.values()) {
      const isNearer = !bot.reportedPos || distance(bot.hero.pos, pos) < distance(bot.hero.pos, bot.reportedPos)
      if (bot.seat.camp === camp && isNearer) bot.reportedPos = pos
    }
  }

  /** For some time the hero's enemies don't hunt him. */
  spare(hero: Hero): void {
    for (const bot of this.playing.values()) if (bot.seat.camp !== hero.seat.camp) bot.avoid(hero, BOTS.mercy)
  }

  /** Not all bots think in the same frame. */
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
  const behaviors = isHuman(bot.hero) ? (HUMANS_BY_TYPE[bot.match.plan.battleType] ?? HUMAN) : GHOST
  bot.look()
  if (!behaviors.some((behavior) => behavior(bot))) bot.walker.stop()
}
