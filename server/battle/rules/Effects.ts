import { EffectKind, EffectTargets } from '#common/define/Enums'
import type { Body } from '#server/answers'
import type { Match } from '#server/battle/Match'
import { ahead, angleBetween, distance, heading, pointOf, towards } from '#server/battle/points'
import { isHuman, isStanding, isUnder } from '#server/battle/rules/conditions'
import type { Aimed, EffectRow } from '#server/battle/rules/effectRows'
import { effectRows } from '#server/battle/rules/effectRows'
import { Rule } from '#server/battle/rules/Rule'
import { preItemsOf } from '#server/battle/snapshot'
import type { Cause, Hero, Use } from '#server/battle/state'
import type { Request } from '#server/requests'
import { rows } from '#server/tables'

/** `arg` is the row's `applyArg`. */
type Apply = (match: Match, arg: Body, aimed: Aimed, use: Use) => void

const toEach =
  (apply: (match: Match, arg: Body, target: Hero, use: Use) => void): Apply =>
  (match, arg, { targets }, use) => {
    for (const target of targets) if (isStanding(target)) apply(match, arg, target, use)
  }

const actions: Record<EffectKind, Apply> = {
  [EffectKind.Damage]: toEach(({ life }, { damage }, target, use) => life.hit(target, damage, use)),
  [EffectKind.GiveStatuses]: toEach((match, { statuses = [] }, target, { caster, cause, skinId }) => {
    for (const id of statuses) match.statuses.give(target, id, { giver: caster, cause, skinId })
    if (target.side !== caster.side) match.mode.credit(isHuman(caster) ? 'humanSkill' : 'ghostSkill', caster.seat)
  }),
  [EffectKind.Heal]: toEach(({ heroes }, { hp = 0, power = 0 }, target) => {
    const { attribs } = target
    heroes.update(target, { hp: Math.min(attribs.maxHp, attribs.hp + hp), power: Math.min(attribs.maxPower, attribs.power + power) })
  }),
  [EffectKind.ClearStatuses]: toEach((match, { statuses = [] }, target, { cause }) => {
    for (const id of statuses) match.statuses.clear(target, id, { isBreak: true, ...cause })
  }),
  [EffectKind.Place]: ({ placed }, _arg, { row }, use) => placed.create(row, use),
  [EffectKind.Move]: (match, arg, _aimed, use) => moveCaster(match, arg, use),
  [EffectKind.Reveal]: toEach(({ talk }, { time }, target, { caster }) => talk.reveal(target, caster.seat.camp, time)),
  [EffectKind.Seal]: ({ boxes }, { time, count = 1 }, _aimed, { cause }) => {
    for (const coffer of boxes.unfinishedCoffers.slice(0, count)) boxes.seal(coffer, time, cause)
  },
  [EffectKind.LockDoor]: ({ doors }, { time }, _aimed, use) => doors.lock(use, time),
  [EffectKind.Summon]: ({ heroes }, { time }, _aimed, use) => heroes.summon(use, time),
  [EffectKind.Peek]: (match, { time, radius }, _aimed, { caster: { pos, seat } }) => {
    const near = match.boxes.all.filter((box) => box.content && distance(box.pos, pos) <= radius)
    for (const box of near) box.peeks.set(seat, match.time + time)
    const showInfo = near.map((box) => ({ boxUid: box.uid, ...preItemsOf(match, box, seat)! }))
    match.push('BATTLE_BRO_ITEM_PRE_SHOW', { showInfo }, [seat])
  },
}

/** With `statusId` the hero slides there, up to the first wall; without it he is there at once. */
function moveCaster({ lines, moves, statuses }: Match, { distance: length, speed, statusId }: Body, { caster, cause, point, radian }: Use): void {
  const origin = caster.pos
  const target = point ? towards(origin, point, length) : ahead(origin, radian, length)
  if (!statusId) {
    moves.teleport(caster, lines.endOfJump(caster, target))
    return
  }
  moves.clear(caster)
  statuses.give(caster, statusId, { cause, dash: { origin, terminus: lines.endOfWalk(caster, target), speed } })
}

/** Carries out the effects of skills and items. */
export class Effects extends Rule {
  /** Checks the table's scripts now, so that a mistake in the content doesn't first show in the middle of a match. */
  constructor(match: Match) {
    super(match)
    const [unknown] = rows('skill_item_effect').filter(
      ({ selectScript = 0, applyScript }) => !EffectTargets[selectScript] || (applyScript && !EffectKind[applyScript]),
    )
    if (unknown) throw new Error(`Effect ${unknown.id} has a script that the server doesn't know.`)
  }

  /** Without a direction, the use goes where the hero looks. */
  aim(caster: Hero, cause: Cause, { pos, radian, doorId, skinId, clientData }: Request, range = 0): Use {
    const aim = pointOf(pos)
    const point = aim && towards(caster.pos, aim, range)
    return { caster, cause, radian: radian ?? (aim ? heading(caster.pos, aim) : caster.dir), point, doorId, skinId, clientData }
  }

  /** Chooses the targets of all effects before the first one acts, so that the effects of one hit have the same targets. */
  select(ids: readonly number[] | undefined, use: Use, inherited: readonly Hero[] = []): Aimed[] {
    return effectRows(ids).map((row) => this.selectFor(row, use, inherited))
  }

  selectFor(row: EffectRow, use: Use, inherited: readonly Hero[] = []): Aimed {
    const { selectScript = EffectTargets.Inherited } = row
    if (selectScript === EffectTargets.Inherited) return { row, targets: inherited }
    return { row, targets: selectScript === EffectTargets.Caster ? [use.caster] : this.search(row, use) }
  }

  run(effects: readonly Aimed[], use: Use): void {
    for (const aimed of effects) {
      const { applyScript, applyArg = {}, applyEffects } = aimed.row
      if (applyScript) actions[applyScript as EffectKind](this.match, applyArg, aimed, use)
      // The further effects of something that is placed wait for those who touch it.
      if (applyScript !== EffectKind.Place) this.run(this.select(applyEffects, use, aimed.targets), use)
    }
  }

  /** The standing heroes whom a row's `who` means. */
  heroesMeant(who: string | undefined, caster: Hero): Hero[] {
    const { heroes } = this.match
    return (who === 'friend' ? [caster, ...heroes.matesOf(caster)] : heroes.enemiesOf(caster)).filter(isStanding)
  }

  private search({ selectScript, effectArg = {} }: EffectRow, { caster, point, radian }: Use): Hero[] {
    const { who, max, radius, angle, aimed } = effectArg
    const centre = (aimed && point) || caster.pos
    const gap = ({ pos }: Hero) => distance(centre, pos)
    const isInFan = (hero: Hero) => gap(hero) <= caster.radius || angleBetween(heading(centre, hero.pos), radian) <= (angle * Math.PI) / 360
    const { lines } = this.match
    // Friends help each other across a tree, too. What is thrown may land in one, which would then hide half of those around it.
    const isFree = ({ pos }: Hero) => (aimed || who === 'friend' ? lines.isOpen(centre, pos) : lines.isInSight(centre, pos))
    const isReached = (hero: Hero) => gap(hero) <= radius && (selectScript !== EffectTargets.Fan || isInFan(hero)) && isFree(hero)
    const isMet = selectScript === EffectTargets.Everywhere ? (hero: Hero) => !isUnder(hero, 'STATUS_TYPE_NO_FIND_BY_SEARCH') : isReached
    const found = this.heroesMeant(who, caster).filter(isMet)
    return found.sort((a, b) => gap(a) - gap(b)).slice(0, max)
  }
}
