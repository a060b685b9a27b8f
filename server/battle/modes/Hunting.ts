import { BattleTitleId, EffectKind, RoleType } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { Mode, scoreOf } from '#server/battle/modes/Mode'
import { wonBy } from '#server/battle/modes/Standard'
import { isHuman, isStanding } from '#server/battle/rules/conditions'
import { doesAny } from '#server/battle/rules/effectRows'
import { boxEntry, groundEntry, heroEntry } from '#server/battle/snapshot'
import type { Hero, Outcome, Seat, Timer } from '#server/battle/state'
import { framesOf, HERO, HUNTING, LIFE, STATUS } from '#server/battle/tuning'
import { rowOf } from '#server/tables'

/** Role and skin of every hider, whatever the players own. Hunters play the ghost that they have chosen. */
const HIDER = { roleId: 119, skinId: 11901, roleType: RoleType.HUMAN }

/** Each team hunts for one round while the others hide; the highest team score wins, also if teams share it. Nobody is ever out of play. */
export class Hunting extends Mode {
  private readonly prepareTime: number = rowOf('map', this.match.plan.mapId)?.misc?.prepareTime ?? 0
  readonly length = this.prepareTime + this.camps.length * HUNTING.round
  override readonly allowsRescue = false
  override readonly hasEscapeDoors = false
  protected readonly scores = { hit: 10, hiding: 8, down: 9 }
  /** In which the teams hunt. */
  private readonly order = this.match.random.shuffle(this.camps)
  private roundNum = 0
  /** Timers that end with their round. */
  private timers: Timer[] = []
  /** For each hider who stands: the timer of the next score. */
  private readonly countdowns = new Map<Seat, { triggerId: number; timer: Timer }>()
  private readonly roundScores = new Map(this.match.seats.map((seat) => [seat, [] as { score: number; roleType: RoleType }[]]))

  setUp(): void {
    for (const seat of this.match.seats) this.match.heroes.spawn(seat, this.teamPlaceOf(seat), HIDER, HIDER.roleType)
    this.addItemBoxes(HUNTING.itemBoxes)
  }

  begin(): void {
    this.match.after(this.prepareTime, () => this.beginRound())
  }

  override wentDown(hero: Hero): void {
    this.stopCountdown(hero.seat)
    if (hero.timesRescued < LIFE.maxRescues) {
      this.inRound(HUNTING.rising, () => {
        this.match.life.revive(hero, HERO.maxHp)
        this.countDown(hero.seat)
      })
    } else if (this.match.seats.every((seat) => !isHuman(seat.hero) || liesForGood(seat.hero))) this.endEarly()
  }

  outcome(): Outcome | null {
    const winners = this.match.seats.filter(({ camp }) => this.teamRank[camp] === 1)
    return winners.length > 0 ? { teamResult: wonBy(RoleType.GHOST), winners } : null
  }

  mvpTitle(): BattleTitleId {
    return BattleTitleId.BATTLE_HUNTING_MVP
  }

  override isHider(hero: Hero): boolean {
    return isHuman(hero)
  }

  override summaryOf(seat: Seat): Body {
    return { rankID: this.teamRank[seat.camp] ?? 0, roundScores: [...this.roundScores.get(seat)!] }
  }

  private inRound(ms: number, run: () => void): void {
    this.timers.push(this.match.after(ms, run))
  }

  private beginRound(): void {
    const { frame, seats, skills } = this.match
    const hunters = this.order[this.roundNum++]
    const fullViews = { fullViewStartFrameId: frame, fullViewNextFrameId: frame + framesOf(HUNTING.fullViewEvery) }
    this.fields = { roundNum: this.roundNum, roundStartFrameId: frame, roundFinishFrameId: frame + framesOf(HUNTING.round), ...fullViews }
    this.match.push('BATTLE_HUNTING_ROUND', this.fields)
    for (const seat of seats) {
      if (seat.camp === hunters) this.changeRole(seat, seat)
      else if (isHuman(seat.hero) && isStanding(seat.hero)) this.restore(seat.hero)
      else this.changeRole(seat, HIDER)
      if (seat.camp !== hunters) this.countDown(seat)
      // Before the first round everybody has had time to hide.
      else if (this.roundNum > 1) skills.startCoolDowns(seat.hero, HUNTING.headStart)
    }
    this.inRound(HUNTING.fullViewEvery, () => this.fullView())
    this.inRound(HUNTING.round, () => this.endRound())
  }

  /** Whoever stands and goes on hiding keeps his hero, and with it his place and his disguise. */
  private restore(hero: Hero): void {
    hero.timesRescued = 0
    this.match.heroes.update(hero, { hp: HERO.maxHp, power: hero.attribs.maxPower }, { beRescueCount: 0 })
  }

  /**
   * The new hero is made before control and view are given to it. What a hider has found stays where he was, unless he goes on hiding: then only his hero is
   * new, since he lay, and a revival would show his place to the hunters.
   */
  private changeRole(seat: Seat, part: typeof HIDER): void {
    const { heroes, ground, statuses, bags } = this.match
    const old = seat.hero
    const isHidingOn = part === HIDER && isHuman(old)
    this.match.tasks.interrupt(old)
    this.match.moves.halt(old)
    if (!isHidingOn) bags.dropAll(old)
    const place = part === HIDER ? this.teamPlaceOf(seat) : ground.places.ghost[0]
    const hero = heroes.spawn(seat, isHidingOn ? old.pos : place, part, part.roleType)
    // A hunt has no coffers to seal, and nobody is killed in it.
    hero.skills = hero.skills.filter(({ row }) => !doesAny(row.effects, EffectKind.Seal))
    if (part !== HIDER) this.match.withoutPushes(() => statuses.give(hero, STATUS.noKill))
    this.match.push('BATTLE_USER_ATTRIB_UPDATE', { userID: seat.userID, heroUid: hero.uid, roleType: hero.roleType })
    this.match.push('BATTLE_CREATE_HERO', heroEntry(this.match, hero))
    heroes.remove(old)
    if (!isHidingOn) this.sendThings(seat)
  }

  /** Only humans get to see boxes and items, and a client makes or leaves out each one when it appears. */
  private sendThings(seat: Seat): void {
    const { match } = this
    const { boxes, bags } = match
    if (isHuman(seat.hero)) {
      match.push('BATTLE_BRO_BOX_APPEAR', { boxList: boxes.all.map((box) => boxEntry(match, box)) }, [seat])
      for (const item of bags.onGround) match.push('BATTLE_BRO_ITEM_APPEAR', groundEntry(item), [seat])
    } else {
      for (const { uid } of boxes.all) match.push('BATTLE_BRO_BOX_DISAPPEAR', { boxId: uid }, [seat])
      for (const { item } of bags.onGround) match.push('BATTLE_BRO_ITEM_DISAPPEAR', { itemId: item.uid }, [seat])
    }
  }

  private fullView(): void {
    const { frame } = this.match
    if (frame + framesOf(HUNTING.fullView) > this.fields.roundFinishFrameId) return
    const next = frame + framesOf(HUNTING.fullViewEvery)
    const view = { fullViewStartFrameId: frame, fullViewFinishFrameId: frame + framesOf(HUNTING.fullView), fullViewNextFrameId: next }
    this.fields = { ...this.fields, ...view }
    this.match.push('BATTLE_HUNTING_FULL_VIEW', view)
    for (const { hero } of this.match.seats) if (isHuman(hero) && isStanding(hero)) this.match.bots.report(this.order[this.roundNum - 1], hero.pos)
    this.inRound(HUNTING.fullViewEvery, () => this.fullView())
  }

  private endEarly(): void {
    const roundFinishFrameId = Math.min(this.fields.roundFinishFrameId, this.match.frame + framesOf(HUNTING.afterLast))
    this.fields = { ...this.fields, roundFinishFrameId }
    this.match.push('BATTLE_HUNTING_UPDATE_ROUND', { roundFinishFrameId })
    this.inRound(HUNTING.afterLast, () => this.endRound())
  }

  private endRound(): void {
    const { placed, heroes } = this.match
    for (const timer of this.timers.splice(0)) timer.cancel()
    for (const effect of placed.all) placed.remove(effect)
    for (const double of heroes.all.filter(({ owner }) => owner)) heroes.remove(double)
    for (const [seat, rounds] of this.roundScores) {
      this.stopCountdown(seat)
      rounds.push({ score: scoreOf(seat) - rounds.reduce((sum, { score }) => sum + score, 0), roleType: seat.hero.roleType })
    }
    if (this.roundNum < this.camps.length) this.beginRound()
    else for (const camp of this.camps) this.teamRank[camp] = 1 + this.camps.filter((other) => this.teamScore(other) > this.teamScore(camp)).length
  }

  private countDown(seat: Seat): void {
    const { frame } = this.match
    const triggerId = this.match.newUid()
    const timer = this.match.after(HUNTING.scoreEvery, () => {
      this.stopCountdown(seat)
      this.credit('hiding', seat)
      this.countDown(seat)
    })
    this.countdowns.set(seat, { triggerId, timer })
    const evaluateId = this.scores.hiding
    const times = { startFrameId: frame, finishFrameId: frame + framesOf(HUNTING.scoreEvery) }
    this.match.push('BATTLE_EVALUATE_COUNTDOWN', { triggerId, evaluateId, ...times, addScore: rowOf('evaluate', evaluateId)?.score ?? 0 }, [seat])
  }

  private stopCountdown(seat: Seat): void {
    const countdown = this.countdowns.get(seat)
    if (!countdown) return
    countdown.timer.cancel()
    this.countdowns.delete(seat)
    this.match.push('BATTLE_EVALUATE_CLEAR_COUNTDOWN', { triggerId: countdown.triggerId }, [seat])
  }
}

function liesForGood(hero: Hero): boolean {
  return !isStanding(hero) && hero.timesRescued >= LIFE.maxRescues
}
