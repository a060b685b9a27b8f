/*
 * Takes a hero's skills from the request to the end of the backswing. `cast` checks the request,
 * then either winds up, with a timer that leads to `act`, or acts at once. `act` picks the
 * targets, starts the cool-down, reports the hits and only then runs the effects. `hero.cast`
 * holds the wind-up or backswing in progress with its timer, so whoever ends a phase early has to
 * cancel that timer and clear the field. Executions branch off to `kill` and have neither phase.
 */
import { EffectKind, EffectTargets, INTERRUPT_TYPE } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { nearest } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { NO_SUCH, NOT_NOW, TOO_FAR } from '#server/battle/refusals'
import { bonusOf, hasRule, isStanding, isUnder } from '#server/battle/rules/conditions'
import type { Aimed } from '#server/battle/rules/effectRows'
import { looksForEnemies } from '#server/battle/rules/effectRows'
import { Rule } from '#server/battle/rules/Rule'
import { skillState } from '#server/battle/snapshot'
import type { Cast, Hero, Skill, Status, Use } from '#server/battle/state'
import { LIFE, STATUS } from '#server/battle/tuning'
import type { Request } from '#server/requests'
import type { Row } from '#server/tables'

/** A cast has three phases: wind-up, action and backswing. The first and the last exist only if the skill's row has a time for them. */
export class Skills extends Rule {
  isReady(hero: Hero, { row, readyTime, usesLeft }: Skill): boolean {
    // Only a count of exactly 0 blocks. `sendCast` lowers positive counts alone, so a negative one
    // never runs out.
    if (row.skillType === TypeDefine.SKILL_TYPE_DEACTIVE || usesLeft === 0 || readyTime > this.match.time || !isStanding(hero)) return false
    const isSecond = row.skillType === TypeDefine.SKILL_TYPE_MORE
    // `stageEnd` is set while the first stage's status lasts and becomes undefined when that
    // status is cleared, which closes the second stage.
    if (isSecond && !hero.skills.some((first) => first.stageEnd && first.row.nextSkillIdList?.includes(row.id))) return false
    // An execution has its own ban, so statuses that forbid skills don't stop it.
    return row.skillType === TypeDefine.SKILL_TYPE_KILL ? !isUnder(hero, 'STATUS_TYPE_NO_USE_KILL') : !isForbidden(hero, row.id)
  }

  applyPassives(hero: Hero): void {
    const { effects } = this.match
    for (const { row } of hero.skills.filter((skill) => skill.row.skillType === TypeDefine.SKILL_TYPE_DEACTIVE)) {
      // Passive skills never pass `isReady`, so their effects are run directly, without a cast
      // message or a cool-down.
      const use = effects.aim(hero, { skillId: row.id }, {})
      effects.run(effects.select(row.effects, use), use)
    }
  }

  /** A skill's second stage can be used as long as the status lasts that the first has given. */
  setStage(hero: Hero, { cause }: Status, stageEnd?: number): void {
    const skill = hero.skills.find(({ row }) => row.id === cause.skillId && row.nextSkillIdList?.length)
    if (!skill) return
    // `give` in Statuses passes the end time; `clear` passes nothing and so closes the stage.
    skill.stageEnd = stageEnd
    this.match.push('BATTLE_UPDATE_SKILL', { heroUid: hero.uid, ...skillState(this.match, skill) })
  }

  /** Lets all that the hero can cast cool down. */
  startCoolDowns(hero: Hero, time: number): void {
    for (const skill of hero.skills.filter(({ row }) => row.skillType !== TypeDefine.SKILL_TYPE_DEACTIVE)) {
      this.coolDown(skill, time)
      this.match.push('BATTLE_UPDATE_SKILL', { heroUid: hero.uid, ...skillState(this.match, skill) })
    }
  }

  cast(hero: Hero, request: Request): Refusal {
    const skill = hero.skills.find(({ row }) => row.id === request.skillId)
    if (!skill) return NO_SUCH
    // A new cast may cut off a backswing at any time, but a wind-up only if its row allows that
    // and the moment is right. The test comes before the interruption below, so a refused request
    // breaks nothing off.
    if (!this.isReady(hero, skill) || (hero.cast && !this.breaks(hero.cast, INTERRUPT_TYPE.CAST_SKILL))) return NOT_NOW
    if (skill.row.skillType === TypeDefine.SKILL_TYPE_KILL) return this.kill(hero, skill, request)
    this.match.tasks.interrupt(hero, INTERRUPT_TYPE.CAST_SKILL)
    if (skill.row.singingTime) this.windUp(hero, skill, skill.row.singingTime, request)
    else this.act(hero, skill, request)
  }

  cancel(hero: Hero, { skillId }: Request): Refusal {
    const { cast } = hero
    // The player may cancel only within the break window, but the row's `interruptTypes` don't
    // matter here.
    if (!cast?.isWindingUp || cast.skill.row.id !== skillId || !this.isInBreakWindow(cast)) return NOT_NOW
    this.interrupt(hero)
  }

  /** A wind-up that is broken off starts no cool-down. Without a reason every cast can be broken. */
  interrupt(hero: Hero, reason?: INTERRUPT_TYPE): void {
    const { cast } = hero
    if (!cast || (reason !== undefined && !this.breaks(cast, reason))) return
    // Otherwise the timer would still fire, and the broken wind-up would act after all.
    cast.timer.cancel()
    // In the backswing the skill has already acted, so it is closed with the usual messages and
    // keeps its cool-down.
    if (!cast.isWindingUp) {
      this.endBackSwing(hero, cast.skill)
      return
    }
    this.match.push('BATTLE_CANCEL_PREPARE_SKILL', named(hero, cast.skill))
    this.endWindUp(hero, cast.skill)
  }

  private breaks(cast: Cast, reason: INTERRUPT_TYPE): boolean {
    if (!cast.isWindingUp) return reason === INTERRUPT_TYPE.CAST_SKILL
    return !!cast.skill.row.interruptTypes?.includes(reason) && this.isInBreakWindow(cast)
  }

  private isInBreakWindow({ skill, since }: Cast): boolean {
    // Both ends count: with [200, 800] a wind-up can be broken after 200 or 800 ms, but not after
    // 801. Without times both comparisons with undefined are false, so only a call of `interrupt`
    // without a reason gets through.
    const [from, to] = skill.row.interruptSingingTimes ?? []
    const passed = this.match.time - since
    return passed >= from && passed <= to
  }

  private windUp(hero: Hero, skill: Skill, time: number, request: Request): void {
    const { row } = skill
    // Walking on would break this wind-up, so the hero is stopped first.
    if (row.interruptTypes?.includes(INTERRUPT_TYPE.MOVE)) this.match.moves.halt(hero)
    const timer = this.match.after(time, () => {
      // Comes before `act`, which may store the backswing in `hero.cast`; the other way round,
      // that would be wiped out.
      this.endWindUp(hero, skill)
      this.act(hero, skill, request)
    })
    hero.cast = { skill, isWindingUp: true, since: this.match.time, timer }
    this.match.push('BATTLE_PREPARE_CAST', { ...named(hero, skill), singingEndTime: this.match.toServerTime() + time, clientData: request.clientData })
    // The hero counts as the giver, so a status that forbids skills doesn't break off the very
    // wind-up that it belongs to.
    for (const id of row.singingBeginArgs?.statuses ?? []) this.match.statuses.give(hero, id, { cause: { skillId: row.id } })
  }

  private endWindUp(hero: Hero, { row }: Skill): void {
    hero.cast = null
    for (const id of row.singingBeginArgs?.statuses ?? []) this.match.statuses.clear(hero, id)
  }

  private act(hero: Hero, skill: Skill, request: Request): void {
    const { effects, statuses } = this.match
    const { row } = skill
    const isAttack = row.skillType === TypeDefine.SKILL_TYPE_ATTACK
    const use = effects.aim(hero, { skillId: row.id }, request, rangeOf(row))
    // An attack without effects of its own gets a single made-up one, so that hits are reported
    // and followed up in the same way.
    const aimed = isAttack && !row.effects?.length ? [effects.selectFor(plainBlow(hero, row), use)] : effects.select(row.effects, use)
    this.sendCast(hero, skill, request)
    if (isAttack) statuses.unhide(hero)
    // Sent before the effects run, so clients learn who was hit before they learn what it does to
    // him.
    const hits = this.sendHits(hero, skill, aimed)
    effects.run(aimed, use)
    if (isAttack && hits.length > 0) this.afterBlow(hits, use)
    if (!row.backswingTime) {
      this.match.push('BATTLE_OVER_CAST', named(hero, skill))
      return
    }
    hero.cast = { skill, isWindingUp: false, since: this.match.time, timer: this.match.after(row.backswingTime, () => this.endBackSwing(hero, skill)) }
    this.match.push('BATTLE_START_SKILL_BACKSWING', named(hero, skill))
  }

  /** An empty list tells the client that nobody was hit. */
  private sendHits(hero: Hero, skill: Skill, aimed: Aimed[]): Hero[] {
    const searching = aimed.filter(({ row }) => looksForEnemies(row))
    // A hero whom two effects aim at counts once: targets A, B and B give A, B.
    const hits = [...new Set(searching.flatMap(({ targets }) => targets))]
    if (searching.length > 0) this.match.push('BATTLE_SKILL_HIT_TRAGET', { ...named(hero, skill), targetHeroUids: hits.map(({ uid }) => uid) })
    return hits
  }

  /** Gives the victim and the attacker the statuses that follow a hit. */
  private afterBlow(hits: Hero[], { caster, cause }: Use): void {
    const { statuses } = this.match
    this.addSoul(caster, 1)
    // The effects have already run, so victims whom the blow has brought down are left out.
    for (const victim of hits.filter(isStanding)) statuses.give(victim, STATUS.startled, { giver: caster, cause })
    statuses.give(caster, STATUS.afterHit, { cause })
  }

  /** Without "BATTLE_OVER_CAST" the client would keep the skill as its current one. */
  private endBackSwing(hero: Hero, skill: Skill): void {
    hero.cast = null
    this.match.push('BATTLE_FINISH_SKILL_BACKSWING', named(hero, skill))
    this.match.push('BATTLE_OVER_CAST', named(hero, skill))
  }

  private kill(hero: Hero, skill: Skill, request: Request): Refusal {
    const { mode, lines, life, tasks, statuses } = this.match
    // Without a chosen target all who can be executed are considered, and the nearest is taken.
    // With one, nobody else will do.
    const victims = mode.killable().filter(({ uid }) => request.targetHeroUid === undefined || uid === request.targetHeroUid)
    const victim = nearest(hero.pos, victims)
    if (!victim) return '现在还不能处决他'
    if (!lines.isNear(hero, victim.pos, lines.rescueReach)) return TOO_FAR
    // Only now, when nothing can refuse the execution any more, is the hero's current action
    // broken off.
    tasks.interrupt(hero, INTERRUPT_TYPE.CAST_SKILL)
    // Its effect is shown on the victim.
    this.sendCast(hero, skill, { clientData: { ...request.clientData, targetHeroUid: victim.uid } })
    statuses.unhide(hero)
    this.match.push('BATTLE_JUDGE', { heroUid: hero.uid, targetHeroUid: victim.uid })
    life.eliminate(victim, hero.seat)
    this.match.push('BATTLE_OVER_CAST', named(hero, skill))
  }

  private sendCast(hero: Hero, skill: Skill, { clientData }: Request): void {
    const { CD = 0, decCD = [] } = skill.row
    // `CD` is in milliseconds and the bonuses are in seconds: 10000 with a bonus of -2 becomes
    // 8000.
    this.coolDown(
      skill,
      decCD.reduce((time: number, id: number) => time + 1000 * bonusOf(hero, id), CD),
    )
    if (skill.usesLeft > 0) skill.usesLeft--
    if (skill.row.useSoul) {
      this.addSoul(hero, -1)
      // By then the seat may have another hero, and the old one must not be updated.
      this.match.after(skill.readyTime - this.match.time, () => hero.seat.hero === hero && this.addSoul(hero, 1))
    }
    // Sent last, so that it carries the new cool-down and the remaining uses.
    this.match.push('BATTLE_CAST', { ...named(hero, skill), clientData, ...skillState(this.match, skill) })
  }

  /** A use costs one, which comes back with the next hit or when the skill has cooled down. */
  private addSoul(hero: Hero, count: 1 | -1): void {
    const { soul, maxSoul } = hero.attribs
    // Kept between 0 and the maximum: at 3 of 3 another hit adds nothing.
    this.match.heroes.update(hero, { soul: Math.max(0, Math.min(maxSoul, soul + count)) })
  }

  private coolDown(skill: Skill, time: number): void {
    // Counts from now and replaces what was left, so a short time can also end a longer cool-down
    // early.
    skill.startTime = this.match.time
    skill.readyTime = skill.startTime + time
  }
}

/** The table has twice the range. */
export function rangeOf(row: Row<'skill'>): number {
  // A distance of 300 gives 150; a row without one gives 0.
  return (row.distance ?? 0) / 2
}

function named(hero: Hero, { row }: Skill) {
  return { userID: hero.seat.userID, heroUid: hero.uid, skillId: row.id }
}

/** A status without a list forbids all skills. */
function isForbidden(hero: Hero, skillId: number): boolean {
  // An empty list forbids nothing, as `includes` then returns false and the fallback isn't used.
  return [...hero.statuses.values()].some(({ row }) => hasRule(row, 'STATUS_TYPE_NO_USE_SKILL') && (row.misc?.forBidSkillList?.includes(skillId) ?? true))
}

/** What a normal attack does whose row lists no effects. */
function plainBlow({ role }: Hero, row: Row<'skill'>): Row<'skill_item_effect'> {
  // Angles of -45 and 45 make a fan of 90. Without angles its width is 0.
  const [first = 0, last = 0] = row.selectArg?.angles ?? []
  const effectArg = { radius: rangeOf(row), angle: last - first, max: 1 }
  // A role whose damage is 0 also gets the default.
  return { id: row.id, selectScript: EffectTargets.Fan, effectArg, applyScript: EffectKind.Damage, applyArg: { damage: role.attackDamage || LIFE.hitDamage } }
}
