/*
 * Settles, for each human still in play, whether he is wading, diving or on dry ground, and drains
 * or refills his air to match. `step` acts only on every `BAR_FRAMES`th frame and updates the
 * status before the oxygen, so that the air follows the status just set. Between those steps
 * `dive` and `surface` swap one status for the other. The hero's status map is the only record of
 * which of the two he is in.
 */
import { DamageType } from '#common/define/Enums'
import { areaAt } from '#server/battle/Ground'
import { hundredths } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { NOT_NOW } from '#server/battle/refusals'
import type { ClientRule } from '#server/battle/rules/conditions'
import { hasRule, isHuman, isStanding } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { BAR_FRAMES, BAR_SECONDS } from '#server/battle/rules/Stamina'
import type { Hero } from '#server/battle/state'
import { FRAME_MS, HERO, WATER } from '#server/battle/tuning'
import { rows } from '#server/tables'

/**
 * The first row with the rule counts; 0 if there is none.
 */
const statusWith = (rule: ClientRule) => rows('status').find((row) => hasRule(row, rule))?.id ?? 0

/** Drowning hurts once a second. */
const DROWNING_FRAMES = BAR_FRAMES * Math.round(1000 / FRAME_MS / BAR_FRAMES)

/** Humans wade in water, and may dive there while their air lasts. */
export class Water extends Rule {
  private readonly wading = statusWith('STATUS_TYPE_WADE')
  private readonly diving = statusWith('STATUS_TYPE_DIVE')

  dive(hero: Hero): Refusal {
    return isStanding(hero) ? this.replaceStatus(hero, this.wading, this.diving) : NOT_NOW
  }

  surface(hero: Hero): Refusal {
    return this.replaceStatus(hero, this.diving, this.wading)
  }

  step(): void {
    if (this.match.frame % BAR_FRAMES !== 0) return
    for (const { hero, overTime } of this.match.seats) {
      if (!isHuman(hero) || overTime !== null) continue
      this.updateWading(hero)
      this.updateOxygen(hero)
    }
  }

  private replaceStatus(hero: Hero, from: number, to: number): Refusal {
    // This check means that a hero can dive only while he wades, so `dive` needn't look at the
    // ground. A swap that succeeds returns undefined.
    if (!hero.statuses.has(from)) return NOT_NOW
    this.match.statuses.clear(hero, from)
    this.match.statuses.give(hero, to)
  }

  private updateWading(hero: Hero): void {
    const { statuses, ground } = this.match
    if (!areaAt(ground.waters, hero.pos)) {
      statuses.clear(hero, this.wading)
      statuses.clear(hero, this.diving)
    } else if (!hero.statuses.has(this.diving)) {
      // Given only once, not afresh at each step.
      if (!hero.statuses.has(this.wading)) statuses.give(hero, this.wading)
    } else if (!isStanding(hero)) this.surface(hero)
  }

  private updateOxygen(hero: Hero): void {
    const isDiving = hero.statuses.has(this.diving)
    // With full air and no dive nothing can change, so no update is sent through `heroes`.
    if (!isDiving && hero.attribs.oxygen === HERO.maxOxygen) return
    const rate = isDiving ? -(hero.role.oxygenSubtract ?? 0) : WATER.airRecovery
    // The rate is per second, so it is scaled to the time between two steps.
    const oxygen = hundredths(Math.min(HERO.maxOxygen, Math.max(0, hero.attribs.oxygen + rate * BAR_SECONDS)))
    this.match.heroes.update(hero, { oxygen })
    if (oxygen === 0 && this.match.frame % DROWNING_FRAMES === 0) this.match.life.damage(hero, WATER.drowningDamage, DamageType.OXYGEN_DEFICIT)
  }
}
