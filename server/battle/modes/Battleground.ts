/*
 * Runs a match between teams in timed rounds, with safe rooms and a fog that hurts whoever is
 * outside them. Timers set by `beginRound` switch the fog and start the next round, while `step`
 * does the work of each frame: fog damage, the bleeding of downed players and the ranking of
 * teams. A fall puts the hero into `bleeding`, a rescue pauses his clock, and a clock that runs
 * out eliminates him. Teams get their ranks as they fall, and `outcome` ends the match once a team
 * has rank 1.
 */
import { BattleTitleId, DamageType, EvaluateId, RoleType } from '#common/define/Enums'
import type { Body } from '#server/answers'
import type { Obstacle } from '#server/battle/Ground'
import { areaAt } from '#server/battle/Ground'
import { Mode } from '#server/battle/modes/Mode'
import { wonBy } from '#server/battle/modes/Standard'
import { isDowned, isStanding } from '#server/battle/rules/conditions'
import type { Hero, Outcome, Seat } from '#server/battle/state'
import { BATTLEGROUND, FRAME_MS, framesOf, HERO } from '#server/battle/tuning'
import { rowOf } from '#server/tables'

const SECOND = framesOf(1000)
/** How a player went out, as the last card of the results shows it. */
const WayOut = { none: 0, rival: 1, fog: 2, left: 3 }

/** A downed player's clock. It stands still while he is being rescued, and runs twice as fast in the fog. */
interface Bleeding {
  by?: Seat
  /** ms, without what the fog takes off. */
  left: number
  framesInFog: number
}

/** Teams fight each other, and a fog drives them into ever fewer rooms. The last team wins. */
export class Battleground extends Mode {
  /**
   * Must stay above `length`, whose initializer reads it. Without a `maxRound` there is one round
   * more than `safeRooms` has entries, because the last round names no rooms: 4 entries make 5
   * rounds.
   */
  private readonly rounds: number = rowOf('map', this.match.plan.mapId)?.misc?.maxRound || BATTLEGROUND.safeRooms.length + 1
  /** The last fog stays until it has worn everybody down. */
  readonly length = (this.rounds - 1) * BATTLEGROUND.round + BATTLEGROUND.fogAt + (HERO.maxHp / BATTLEGROUND.fogDamage) * 1000 + BATTLEGROUND.bleeding
  safeRooms: readonly Obstacle[] = []
  protected readonly scores = {
    down: EvaluateId.BATTLE_GROUND_KO_ENEMY,
    rescue: EvaluateId.BATTLE_GROUND_SAVE_TEAMMATE,
    hit: EvaluateId.BATTLE_GROUND_SHOOT_ENEMY,
    humanSkill: 11,
  }
  private isFoggy = false
  private readonly bleeding = new Map<Hero, Bleeding>()

  setUp(): void {
    for (const seat of this.match.seats) {
      this.match.heroes.spawn(seat, this.teamPlaceOf(seat))
      this.giveChosenItems(seat)
    }
    this.addItemBoxes(BATTLEGROUND.itemBoxes)
  }

  begin(): void {
    this.beginRound(1)
  }

  override step(): void {
    // Damage falls once a second, the pace by which `length` reckons how long the last fog needs.
    if (this.isFoggy && this.match.frame % SECOND === 0) {
      for (const { hero } of this.match.seats) if (!areaAt(this.safeRooms, hero.pos)) this.match.life.damage(hero, BATTLEGROUND.fogDamage, DamageType.DenseFog)
    }
    for (const [hero, bleeding] of this.bleeding) this.bleed(hero, bleeding)
    this.rankFallenTeams()
  }

  override wentDown(hero: Hero, by?: Seat): void {
    super.wentDown(hero, by)
    this.bleeding.set(hero, { by, left: BATTLEGROUND.bleeding, framesInFog: 0 })
    // Must follow the `set`, since `rescuerChanged` ignores heroes without an entry. It sets
    // `dieTime` and announces it, or drops the entry again if the hero is no longer downed.
    this.rescuerChanged(hero)
  }

  override rescuerChanged(hero: Hero): void {
    const bleeding = this.bleeding.get(hero)
    if (!bleeding) return
    // When a rescue begins, the rest of the time is saved in `left`; when it breaks off, `dieTime`
    // is counted anew from that. With 20 s left at the start, 20 s are left afterwards, however
    // long the rescuer stayed.
    if (!isDowned(hero)) this.bleeding.delete(hero)
    else if (hero.rescuer) bleeding.left = (hero.dieTime ?? 0) - this.match.time
    else {
      hero.dieTime = this.match.time + bleeding.left
      this.match.push('BATTLE_BRO_DIE_TIME', { heroUid: hero.uid, dieTime: this.match.toServerTime(hero.dieTime) })
    }
  }

  private bleed(hero: Hero, bleeding: Bleeding): void {
    const { time, life } = this.match
    if (!isDowned(hero)) {
      this.bleeding.delete(hero)
      return
    }
    if (hero.rescuer) {
      // The bleeding pauses during a rescue. Snapshots tell only `dieTime`, so that moves on instead.
      hero.dieTime = time + bleeding.left
      return
    }
    if (this.isFoggy && !areaAt(this.safeRooms, hero.pos) && ++bleeding.framesInFog % SECOND === 0) {
      this.match.push('BATTLE_ATTRIBS_UPDATE', { heroUid: hero.uid, duWuFrame: bleeding.framesInFog })
    }
    // `dieTime` itself never shows the fog. Each frame in it is taken off here on top of the one
    // that passes, so 10 s spent wholly in the fog run out after 5 s.
    if (time >= (hero.dieTime ?? 0) - bleeding.framesInFog * FRAME_MS) life.eliminate(hero, bleeding.by)
  }

  outcome(): Outcome | null {
    const winner = this.camps.find((camp) => this.teamRank[camp] === 1)
    return winner ? { teamResult: wonBy(RoleType.HUMAN), winners: this.match.campOf(winner) } : null
  }

  mvpTitle(): BattleTitleId {
    return BattleTitleId.BATTLE_GROUND_HUMAN_MVP
  }

  override summaryOf({ camp, hero, overTime, hasFled }: Seat): Body {
    const outType = hasFled ? WayOut.left : overTime === null ? WayOut.none : hero.killerID ? WayOut.rival : WayOut.fog
    return { rankID: this.teamRank[camp] ?? 0, outType }
  }

  private beginRound(roundNum: number): void {
    const { frame, random, ground } = this.match
    const { round, safeRoomsAt, fogAt, safeRooms } = BATTLEGROUND
    const isLast = roundNum >= this.rounds
    const roundEndFrameId = isLast ? framesOf(this.length) : frame + framesOf(round)
    const fogTimes = { duWuStartFrameId: frame + framesOf(fogAt), duWuEndFrameId: roundEndFrameId, safeRoomAppearFrameId: frame + framesOf(safeRoomsAt) }
    this.fields = { roundNum, roundEndFrameId, ...fogTimes }
    // The last round returns before it names rooms, so this list stays empty and its fog spares no
    // place.
    this.safeRooms = []
    this.isFoggy = false
    this.match.push('BATTLE_ROUND', this.fields)
    this.match.after(fogAt, () => {
      this.isFoggy = true
    })
    if (isLast) return
    this.match.after(safeRoomsAt, () => this.nameSafeRooms(random.shuffle(ground.rooms).slice(0, safeRooms[roundNum - 1] ?? 1)))
    this.match.after(round, () => this.beginRound(roundNum + 1))
  }

  private nameSafeRooms(rooms: Obstacle[]): void {
    const safeRooms = rooms.map(({ props }) => Number(props.roomID))
    this.safeRooms = rooms
    this.fields = { ...this.fields, safeRooms }
    this.match.push('BATTLE_SAFE_ROOM', { safeRooms })
  }

  /** A team is out when all of it are down. If several teams go out in the same frame, the one with the better score ranks higher. */
  private rankFallenTeams(): void {
    const isTimeUp = this.match.time >= this.length
    const left = this.camps.filter((camp) => !this.teamRank[camp])
    const fallen = left.filter((camp) => isTimeUp || !this.match.campOf(camp).some(({ hero }) => isStanding(hero)))
    const standing = left.filter((camp) => !fallen.includes(camp))
    // Ranks are given from the bottom up. If two of four teams fall together, two still stand, so
    // the better score gets 3 and the other 4. If nobody is left standing, the best of the fallen
    // gets 1 and wins.
    for (const [i, camp] of fallen.sort((a, b) => this.teamScore(b) - this.teamScore(a)).entries()) this.teamRank[camp] = standing.length + i + 1
    if (standing.length === 1) this.teamRank[standing[0]] = 1
    for (const seat of fallen.filter((camp) => this.teamRank[camp] > 1).flatMap((camp) => this.match.campOf(camp))) {
      this.match.life.eliminate(seat.hero, this.bleeding.get(seat.hero)?.by)
      // With one team or none left standing the match is over for everybody, so nobody is taken
      // out early.
      if (standing.length > 1) this.dismissed.push(seat)
    }
  }
}
