/*
 * Creates and removes heroes and keeps their attributes up to date for the clients. `spawn` and
 * `summon` both build on `add`, which puts a hero into `all` without telling anyone; `summon` then
 * announces its double, while `spawn` leaves the announcement to its caller. Changed attributes go
 * through `update`, which sends just the differences, and `refresh` uses it after recalculating
 * what depends on statuses and life. A hero's `hp` must therefore be set before `refresh` is
 * called.
 */
import { CSV_STATUS_TYPE, RoleType, StatusProp } from '#common/define/Enums'
import type { Point } from '#server/battle/points'
import { ahead } from '#server/battle/points'
import { bonusOf, isStanding, speedsOf } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { heroEntry } from '#server/battle/snapshot'
import type { Attribs, Hero, Seat, Skill, Use } from '#server/battle/state'
import { HERO } from '#server/battle/tuning'
import type { Row } from '#server/tables'
import { rowOf } from '#server/tables'

const FACING_DOWN = 1.57

/** The heroes on the map, and the numbers that describe them. */
export class Heroes extends Rule {
  /** Replaced, never changed: a loop over it may add and remove heroes. */
  all: readonly Hero[] = []

  find(uid: number | undefined): Hero | undefined {
    return this.all.find((hero) => hero.uid === uid)
  }

  /**
   * Compares sides, while `matesOf` compares the camps of the seats. The two can differ when
   * `spawn` is given a `side` of its own. Doubles are included here.
   */
  enemiesOf(hero: Hero): Hero[] {
    return this.all.filter((other) => other.side !== hero.side)
  }

  /** Teammates, without doubles and without the hero himself. */
  matesOf(hero: Hero): Hero[] {
    return this.all.filter((other) => other !== hero && !other.owner && other.seat.camp === hero.seat.camp)
  }

  /** Gives the seat a new hero. Its passive skills already work when the clients get it. */
  spawn(seat: Seat, pos: Point, { roleId, skinId, roleType }: Pick<Seat, 'roleId' | 'skinId' | 'roleType'> = seat, side = seat.camp): Hero {
    const role = rowOf('role', roleId)
    if (!role) throw new Error(`There is no role ${roleId}.`)
    const hero = this.add({ seat, role, roleType, side, skinId, pos })
    hero.skills = [...(role.skills ?? []), ...(role.passiveSkills ?? []), role.norAttack].flatMap(newSkill)
    // Without a skill that uses souls, both values stay 0.
    if (hero.skills.some(({ row }) => row.useSoul)) Object.assign(hero.attribs, { soul: HERO.souls, maxSoul: HERO.souls })
    // An earlier hero of the seat isn't taken off the map here.
    seat.hero = hero
    this.match.withoutPushes(() => this.match.skills.applyPassives(hero))
    return hero
  }

  /** A double that walks along the aim. */
  summon({ caster, radian, cause }: Use, time: number): void {
    // The double shares the caster's seat, side, current skin and place, but gets fresh attributes
    // and no skills. `seat.hero` still points to the caster.
    const double = this.add(caster)
    double.owner = caster
    double.attribs.hp = caster.attribs.hp
    // What a hit has left on the hero can be seen, and would tell him from his double.
    const marks = [...caster.statuses.values()].filter(({ row }) => row.statusType === CSV_STATUS_TYPE.STATUS_TYPE_ATTACK_BUFF)
    this.match.withoutPushes(() => {
      for (const { row, giver, since, duration } of marks) {
        this.match.statuses.give(double, row.id, { giver })
        // The copy ends together with the original: given at 1000 for 5000 and copied at 4000, it
        // has 2000 left.
        if (duration) this.match.after(since + duration - this.match.time, () => this.match.statuses.clear(double, row.id))
      }
    })
    this.match.push('BATTLE_CREATE_HERO', { ...heroEntry(this.match, double), summonSkillId: cause.skillId })
    // The target lies as far away as the double can walk in its lifetime: speed 200 for 3000 ms
    // gives 600. An obstacle on the way shortens the walk, not the lifetime.
    this.match.moves.start(double, { target: ahead(double.pos, radian, (double.attribs.moveSpeed * time) / 1000) })
    this.match.after(time, () => this.remove(double))
  }

  remove(hero: Hero): void {
    // A double that was hit is removed early, and its timer from `summon` still calls this later.
    if (!this.all.includes(hero)) return
    this.match.tasks.interrupt(hero)
    this.match.statuses.clearAll(hero)
    this.all = this.all.filter((other) => other !== hero)
    this.match.push('BATTLE_REMOVE_HERO', { heroUid: hero.uid })
  }

  /** Sends the changed attributes, and `more` with them. */
  update(hero: Hero, attribs: Partial<Attribs>, more?: object): void {
    // Values that are already set are filtered out, so repeated calls cost no push unless `more`
    // is given.
    const changes = Object.entries(attribs).filter(([name, value]) => hero.attribs[name as keyof Attribs] !== value)
    if (changes.length === 0 && !more) return
    Object.assign(hero.attribs, attribs)
    this.match.push('BATTLE_ATTRIBS_UPDATE', { heroUid: hero.uid, ...Object.fromEntries(changes), ...more })
  }

  /** Calculates speeds and ranges of sight again, from role, equipment, statuses and `hp`. */
  refresh(hero: Hero): void {
    // Starts from the role each time instead of from the current values, so bonuses don't pile up.
    // A sum below zero becomes 0: 200 with a bonus of -250 gives 0.
    const base = attribsOf(hero.role, hero.roleType)
    const raised = (value: number, property: StatusProp) => Math.max(0, value + bonusOf(hero, property))
    this.update(hero, {
      moveSpeed: isStanding(hero) ? raised(base.moveSpeed, StatusProp.MoveSpeed) : HERO.crawlSpeed,
      runSpeed: raised(base.runSpeed, StatusProp.RunSpeed),
      fanScope: raised(base.fanScope, StatusProp.FanScope),
      dangerWarning: raised(base.dangerWarning, StatusProp.DangerWarning),
    })
  }

  private add({ seat, role, roleType, side, skinId, pos }: Pick<Hero, 'seat' | 'role' | 'roleType' | 'side' | 'skinId' | 'pos'>): Hero {
    const hero: Hero = {
      uid: this.match.newUid(),
      seat,
      role,
      roleType,
      side,
      skinId,
      pos,
      ownSkinId: skinId,
      radius: rowOf('skin', skinId)?.collision || HERO.radius,
      dir: FACING_DOWN,
      move: null,
      isHeld: false,
      isRunning: false,
      lastRunStart: Number.NEGATIVE_INFINITY,
      attribs: attribsOf(role, roleType),
      skills: [],
      statuses: new Map(),
      task: null,
      cast: null,
      rescuer: null,
      timesRescued: 0,
    }
    this.all = [...this.all, hero]
    // The clients don't know the hero yet, so an attribute push about him would come too early.
    this.match.withoutPushes(() => this.refresh(hero))
    return hero
  }
}

function attribsOf(role: Row<'role'>, roleType: RoleType): Attribs {
  const { power = 0, fanScope = 0 } = role
  // Other roles start at 0, but `refresh` can still raise that through a bonus.
  const dangerWarning = roleType === RoleType.HUMAN ? HERO.dangerWarning : 0
  return { hp: HERO.maxHp, maxHp: HERO.maxHp, power, maxPower: power, oxygen: HERO.maxOxygen, soul: 0, maxSoul: 0, ...speedsOf(role), fanScope, dangerWarning }
}

/** With those of its later stages. */
function newSkill(id: number | undefined): Skill[] {
  const row = rowOf('skill', id)
  // If skill 10 lists 11 and 11 lists 12, the result is 10, 11, 12. The rows must not lead back to
  // an earlier stage, or the recursion wouldn't end. A limit that is missing or 0 becomes -1, and
  // an unknown id adds nothing.
  return row ? [{ row, startTime: 0, readyTime: 0, usesLeft: row.limitNum || -1 }, ...(row.nextSkillIdList ?? []).flatMap(newSkill)] : []
}
