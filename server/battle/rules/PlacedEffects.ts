/*
 * Keeps what heroes leave on the ground or shoot in one list, and tells the clients when an effect
 * appears, moves, hits or goes. A step removes an effect whose time is up or whose flight is
 * blocked, and lets the others act on the heroes within reach. Some can be dismantled: `handling`
 * then ties the effect to the hero's task, so removing the effect cancels the task, and cancelling
 * the task frees the effect for others.
 */
import { CustomizeType, EFFECT_DISAPPEAR_TYPE } from '#common/define/Enums'
import { ahead, distance, heading } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { IN_USE, NO_SUCH, NOT_NOW, TOO_FAR } from '#server/battle/refusals'
import { isFree } from '#server/battle/rules/conditions'
import type { EffectRow } from '#server/battle/rules/effectRows'
import { effectRows } from '#server/battle/rules/effectRows'
import { Rule } from '#server/battle/rules/Rule'
import { effectEntry } from '#server/battle/snapshot'
import type { Hero, PlacedEffect, Use } from '#server/battle/state'
import { FRAME_MS } from '#server/battle/tuning'
import type { Request } from '#server/requests'
import { rowOf } from '#server/tables'

/**
 * Also sent when a wall stops a shot or a hero dismantles a trap, because both call `remove`
 * without a reason.
 */
const RAN_OUT = 0

/** Shots, traps and areas. An area acts on a hero who stays in it again and again, as soon as he has none of the statuses that it gives. */
export class PlacedEffects extends Rule {
  all: readonly PlacedEffect[] = []

  create(row: EffectRow, use: Use): void {
    const { life = 0, speed } = row.applyArg
    const { frame } = this.match
    // A flying effect starts at its caster even if a point was given. One that lies still goes to
    // that point, or to the caster's feet without one.
    const pos = (!speed && use.point) || use.caster.pos
    // Rounded up to whole frames: if a frame took 50 ms, a life of 120 would last 3 frames.
    // Without a life, the first step that comes to the effect removes it.
    const times = { createFrame: frame, endFrame: frame + Math.ceil(life / FRAME_MS) }
    const effect: PlacedEffect = { uid: this.match.newUid(), row, use, pos, bornPos: use.caster.pos, ...times, handling: null }
    this.all = [...this.all, effect]
    this.match.push('BATTLE_CREATE_EFFECT', effectEntry(effect))
  }

  /** Leaves the picture of a spray paint at the hero's feet, if the player has put it into his slots. */
  spray(caster: Hero, { customizeID }: Request): Refusal {
    const slots = caster.seat.card.useCustomize?.[CustomizeType.sprayPaint] ?? {}
    // An unknown id, or one outside the slots, leaves the list empty, so `row` is undefined and
    // the request is refused.
    const [row] = rowOf('sprayPaint', customizeID) && Object.values(slots).includes(customizeID) ? effectRows([customizeID!]) : []
    if (!row) return NO_SUCH
    this.create(row, { caster, cause: {}, radian: 0 })
  }

  dismantle(hero: Hero, { effectUid, radian }: Request): Refusal {
    const { lines, tasks, time } = this.match
    const effect = this.all.find(({ uid }) => uid === effectUid)
    const { handleTime, radius = 0 } = effect?.row.applyArg ?? {}
    if (!effect || !handleTime) return NO_SUCH
    if (!isFree(hero, 'STATUS_TYPE_NO_OPEN_ACTION')) return NOT_NOW
    if (!lines.isNear(hero, effect.pos, radius + lines.pickReach)) return TOO_FAR
    if (effect.handling) return IN_USE
    const named = { userID: hero.seat.userID, effectUid: effect.uid }
    const cancel = () => {
      effect.handling = null
      this.match.push('BATTLE_INTERRUPT_HANDLE_EFFECT', named)
    }
    tasks.begin(hero, { kind: 'handling', cancel })
    effect.handling = { hero, startTime: time, endTime: time + handleTime }
    // A sent direction of 0 counts; only a missing one is replaced by the direction to the effect.
    hero.dir = radian ?? heading(hero.pos, effect.pos)
    this.match.push('BATTLE_START_HANDLE_EFFECT', { ...named, dismantleTime: this.match.toServerTime(effect.handling.endTime), radian: hero.dir })
    tasks.finishAfter(hero, handleTime, () => {
      // Has to be reset before `remove`, which would otherwise cancel the task that has just been
      // completed.
      effect.handling = null
      this.match.push('BATTLE_DISMANTLE_EFFECT', named)
      this.remove(effect)
    })
  }

  step(): void {
    // `create` and `remove` replace the array instead of changing it, so the loop skips no effect,
    // and one created meanwhile waits for the next step.
    for (const effect of this.all) {
      if (this.match.frame >= effect.endFrame || !this.fly(effect)) this.remove(effect)
      else this.touchHeroes(effect)
    }
  }

  remove(effect: PlacedEffect, disappearType: number = RAN_OUT): void {
    if (effect.handling) this.match.tasks.cancel(effect.handling.hero)
    this.all = this.all.filter((other) => other !== effect)
    this.match.push('BATTLE_REMOVE_EFFECT', { effectUid: effect.uid, params: { removePos: effect.pos, disappearType } })
  }

  /** false: a wall or a tree has stopped it. */
  private fly(effect: PlacedEffect): boolean {
    const { speed } = effect.row.applyArg
    if (!speed) return true
    const pos = ahead(effect.pos, effect.use.radian, (speed * FRAME_MS) / 1000)
    // Tested before the position changes, so a stopped shot is removed at the last point it
    // reached.
    if (!this.match.lines.isInSight(effect.pos, pos)) return false
    effect.pos = pos
    this.match.push('BATTLE_UPDATE_EFFECT', { effectUid: effect.uid, pos })
    return true
  }

  private touchHeroes(effect: PlacedEffect): void {
    const { effects, talk } = this.match
    const { uid: effectUid, row, use, pos } = effect
    const { who, radius = 0, once, handleTime } = row.applyArg
    if (!row.applyEffects?.length) return
    // One of these statuses is enough to spare a hero from a lasting effect. If the list is empty,
    // he is hit at each step while in reach.
    const given: number[] = effectRows(row.applyEffects).flatMap(({ applyArg }) => applyArg?.statuses ?? [])
    // The nearest first: a shot into a crowd hits only one of them.
    for (const hero of effects.heroesMeant(who, use.caster).sort((a, b) => distance(a.pos, pos) - distance(b.pos, pos))) {
      // Reach goes to the hero's edge: with radii of 50 and 20 he is touched at a distance of 70,
      // but not at 71.
      if (distance(hero.pos, pos) > radius + hero.radius || (!once && given.some((id) => hero.statuses.has(id)))) continue
      this.match.push('BATTLE_EFFECT_CRASH', { effectId: row.id, effectUid, heroUid: use.caster.uid, targetUid: hero.uid, ...use.cause })
      effects.run(effects.select(row.applyEffects, use, [hero]), use)
      // An effect that can be dismantled is a trap. Its owner gets a message when somebody steps into it.
      if (handleTime) talk.warn(use.caster.seat.camp, pos)
      if (once) {
        this.remove(effect, EFFECT_DISAPPEAR_TYPE.CONDITION_DISAPPEAR)
        return
      }
    }
  }
}
