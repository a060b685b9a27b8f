/*
 * Runs the `power` bar that pays for running. Starting costs a fixed amount, then every few frames
 * `step` drains or refills the bar, and it ends the run when nothing is left.
 */
import { hundredths } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { NOT_NOW } from '#server/battle/refusals'
import { isFree, isHuman } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import type { Hero } from '#server/battle/state'
import { FRAME_MS, RUNNING } from '#server/battle/tuning'

/** Frames between two updates of a bar that runs down. */
export const BAR_FRAMES = 3
export const BAR_SECONDS = (BAR_FRAMES * FRAME_MS) / 1000

export class Stamina extends Rule {
  startRun(hero: Hero): Refusal {
    const { time } = this.match
    const { power } = hero.attribs
    if (!isHuman(hero) || !isFree(hero, 'STATUS_TYPE_NO_RUM') || hero.isRunning || power < RUNNING.startCost) return NOT_NOW
    // `lastRunStart` moves only when a start is paid for, so free restarts don't prolong the free
    // time. They still need enough power for a paid one.
    const isPaid = time - hero.lastRunStart < RUNNING.freeRestart
    if (!isPaid) hero.lastRunStart = time
    hero.isRunning = true
    this.match.heroes.update(hero, { power: isPaid ? power : hundredths(power - RUNNING.startCost) }, { runState: 1 })
  }

  stopRun(hero: Hero): void {
    if (!hero.isRunning) return
    hero.isRunning = false
    this.match.heroes.update(hero, {}, { runState: 0 })
  }

  step(): void {
    if (this.match.frame % BAR_FRAMES !== 0) return
    for (const { hero, overTime } of this.match.seats) {
      const { power, maxPower } = hero.attribs
      // A hero who has running switched on but stands still recovers.
      const rate = hero.isRunning && hero.move ? -RUNNING.drain : RUNNING.recovery
      // A full bar that would only refill is skipped, which saves a needless update.
      if (overTime !== null || (rate > 0 && power === maxPower)) continue
      this.match.heroes.update(hero, { power: hundredths(Math.min(maxPower, Math.max(0, power + rate * BAR_SECONDS))) })
      if (hero.attribs.power === 0) this.stopRun(hero)
    }
  }
}
