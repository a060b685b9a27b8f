/*
 * Takes heroes through the stages of their life: standing, downed, rescued and out. `hit`,
 * `damage` and a lowering `setHp` all end in `reduceHp`, which downs a hero who no longer stands;
 * `rescue` and a raising `setHp` bring him back through `revive`. `eliminate` ends the seat's part
 * in the match. At each stage the mode is told, after the hero's own state has been changed, so it
 * sees the result.
 */
import { BattleLikeType, DamageType, StatusProp } from '#common/define/Enums'
import { heading } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { IN_USE, NO_SUCH, NOT_NOW, TOO_FAR } from '#server/battle/refusals'
import { bonusOf, factorOf, isDowned, isFree, isStanding, isUnder } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import type { Hero, Seat, Use } from '#server/battle/state'
import { FRAME_MS, LIFE } from '#server/battle/tuning'
import type { Request } from '#server/requests'
import { rowOf } from '#server/tables'

const ORDINARY_HIT = 1
const DOUBLE_ENDS_AFTER = 2 * FRAME_MS

/** Damage, downs, rescues and eliminations. The client wants an attack before the `hp` that it costs. */
export class Life extends Rule {
  /**
   * Has three outcomes: a blocked hit costs no `hp`, a double is removed without loss of `hp` or
   * credit for the attacker, and a real hero loses his task and `hp`.
   */
  hit(target: Hero, damage: number, { caster, cause }: Use): void {
    const { statuses, heroes, tasks, mode } = this.match
    const attack = { userID: caster.seat.userID, heroUid: caster.uid, targetUid: target.uid, skillId: cause.skillId }
    if (isUnder(target, 'STATUS_NO_HARM') || bonusOf(target, StatusProp.HitsBlocked) > 0) {
      this.match.push('BATTLE_ATTACK', { ...attack, damage: 0, damageType: DamageType.DenseFog })
      // A hero who can't be harmed anyway doesn't use up one of his blocks.
      if (!isUnder(target, 'STATUS_NO_HARM')) statuses.block(target)
      return
    }
    this.match.push('BATTLE_ATTACK', { ...attack, damage, damageType: ORDINARY_HIT })
    if (target.owner) {
      // The clients show on it that it was hit, so it stays for a moment.
      this.match.after(DOUBLE_ENDS_AFTER, () => heroes.remove(target))
      return
    }
    tasks.cancel(target)
    mode.credit('hit', caster.seat)
    this.reduceHp(target, damage, caster.seat)
  }

  /** Damage without an attacker, which interrupts nothing. */
  damage(hero: Hero, damage: number, damageType: DamageType): void {
    // Unlike in `hit`, a hero who is protected gets no push at all, and blocks for single hits
    // don't help against this damage.
    if (!isFree(hero, 'STATUS_NO_HARM')) return
    this.match.push('BATTLE_ATTACK', { targetUid: hero.uid, damage, damageType })
    this.reduceHp(hero, damage)
  }

  eliminate(hero: Hero, by?: Seat): void {
    const { tasks, moves, statuses, bags, boxes, mode } = this.match
    const { seat } = hero
    // A seat goes out once; a second call changes nothing and gives no credit.
    if (seat.overTime !== null) return
    // Set before the cleaning up, because `Moves.release` checks it: if a later step frees the
    // hero from a hold, his client is no longer asked for new moves.
    seat.overTime = this.match.time
    // The rescuer's task belongs to another hero, so interrupting this hero's own task wouldn't
    // end it.
    if (hero.rescuer) tasks.cancel(hero.rescuer)
    tasks.interrupt(hero)
    moves.halt(hero)
    statuses.clearAll(hero)
    bags.dropAll(hero)
    Object.assign(hero, { killerID: by?.userID, dieTime: undefined, timesRescued: LIFE.maxRescues })
    // Written directly, so no attribute push goes out; the game-over push tells the clients
    // instead.
    hero.attribs.hp = 0
    this.match.push('BATTLE_USER_GAME_OVER', { userID: seat.userID, attackUserID: by?.userID ?? '', overDamag: by ? ORDINARY_HIT : DamageType.DenseFog })
    for (const other of this.match.seats) boxes.updateSpeed(other.hero)
    if (by) {
      by.eliminations++
      mode.credit('elimination', by)
    }
    mode.wentOut(hero)
  }

  rescue(hero: Hero, { targetHeroUid, radian }: Request): Refusal {
    const { heroes, lines, tasks, mode } = this.match
    const target = heroes.matesOf(hero).find((mate) => mate.uid === targetHeroUid && isDowned(mate))
    if (!target) return NO_SUCH
    // The client repeats its request while the button is held.
    if (target.rescuer === hero) return
    if (!mode.allowsRescue || !isFree(hero, 'STATUS_TYPE_NO_RESUE')) return NOT_NOW
    if (!lines.isNear(hero, target.pos, lines.rescueReach)) return TOO_FAR
    if (target.rescuer) return IN_USE
    const time = rescueTime(hero, target)
    const pair = { heroUid: hero.uid, targetHeroUid: target.uid }
    const startTime = this.match.toServerTime()
    const resuceInfo = { targetHeroUid: target.uid, startTime, finishTime: startTime + time, radian: radian ?? heading(hero.pos, target.pos) }
    const cancel = () => {
      this.match.push('BATTLE_BRO_RESCUE_CANCEL', pair)
      this.setRescuer(target, null)
    }
    tasks.begin(hero, { kind: 'rescue', shown: { resuceInfo }, cancel })
    hero.dir = resuceInfo.radian
    this.setRescuer(target, hero)
    this.match.push('BATTLE_BRO_RESCUE_START', { heroUid: hero.uid, ...resuceInfo })
    tasks.finishAfter(hero, time, () => {
      // The target rises while `rescuer` is still set, and is let go afterwards. When the hold
      // ends he already has his `hp` and standing speed.
      this.revive(target, LIFE.risingHp)
      this.match.push('BATTLE_BRO_RESCUE_FINISH', pair)
      this.setRescuer(target, null)
      hero.seat.rescues.push(target.seat.userID)
      this.match.talk.offerLike(hero.seat, BattleLikeType.THANKS, [target.seat])
      mode.credit('rescue', hero.seat)
    })
  }

  /** Sets the life without an attack; the hero falls or rises if that follows from it. */
  setHp(hero: Hero, hp: number): void {
    // With `hp` 3, a call with 1 becomes a damage of 2 without an attacker, so nobody is credited
    // if the hero falls. A downed hero set to 0 stays as he is.
    if (hp < hero.attribs.hp) this.reduceHp(hero, hero.attribs.hp - hp)
    else if (isStanding(hero)) this.match.heroes.update(hero, { hp })
    else if (hp > 0) {
      // The rescue under way is called off first, and its `cancel` clears `rescuer`.
      if (hero.rescuer) this.match.tasks.cancel(hero.rescuer)
      this.revive(hero, hp)
    }
  }

  revive(hero: Hero, hp: number): void {
    // Counts each return to life, also one through `setHp` that no teammate has worked for.
    const beRescueCount = ++hero.timesRescued
    hero.dieTime = undefined
    this.match.push('BATTLE_BRO_REVIVE', { heroUid: hero.uid, beRescueCount, hp })
    this.match.heroes.update(hero, { hp }, { beRescueCount })
    // Has to follow the new `hp`, because the move speed depends on whether the hero stands.
    this.match.heroes.refresh(hero)
  }

  private setRescuer(hero: Hero, rescuer: Hero | null): void {
    // `updateHold` reads this field: a target with a rescuer is held, and one without may move
    // again if nothing else holds him.
    hero.rescuer = rescuer
    this.match.moves.updateHold(hero)
    this.match.mode.rescuerChanged(hero)
  }

  private reduceHp(hero: Hero, damage: number, by?: Seat): void {
    const { heroes, tasks, stamina, moves, statuses, bags, mode } = this.match
    // Damage beyond the remaining `hp` is lost: 1 minus 3 gives 0.
    heroes.update(hero, { hp: Math.max(0, hero.attribs.hp - damage) })
    if (isStanding(hero)) return
    tasks.interrupt(hero)
    stamina.stopRun(hero)
    moves.halt(hero)
    statuses.clearTimed(hero)
    // Switches the downed hero to crawling speed.
    heroes.refresh(hero)
    bags.dropAll(hero, 'key')
    // Lets the client send its joystick move again, now for crawling. A held hero gets this from
    // `updateHold` once the hold ends.
    if (!hero.isHeld) moves.release(hero)
    if (by) {
      by.downsDealt++
      mode.credit('down', by)
    }
    mode.wentDown(hero, by)
  }
}

/** An element's row says by how many percent the rescue of each other element takes longer. */
function rescueTime(rescuer: Hero, target: Hero): number {
  const longer = rowOf('fiveElem', rescuer.seat.element)?.rescuePercent?.[target.seat.element] ?? 0
  // The element's factor lengthens the rescue and the rescuer's bonus divides it: a base of 10000
  // with factors 1.5 and 1.25 gives 12000. An element without an entry adds 0 percent.
  return Math.round((LIFE.rescueTime * factorOf(longer)) / factorOf(bonusOf(rescuer, StatusProp.RescueSpeed)))
}
