import { ELEMENTS, RoleType } from '#common/define/Enums'
import type { Feat } from '#server/battle/modes/Mode'
import { Standard } from '#server/battle/modes/Standard'
import { ahead } from '#server/battle/points'
import { isStanding } from '#server/battle/rules/conditions'
import type { Hero, Seat } from '#server/battle/state'
import { NOVICE } from '#server/battle/tuning'
import { rowOf, rows } from '#server/tables'

/** What the novice's tasks count, in the order of their steps. */
const TASK_FEATS: Record<number, readonly Feat[]> = { [RoleType.HUMAN]: ['key', 'stage', 'rescue'], [RoleType.GHOST]: ['hit', 'down', 'elimination'] }
const GIFT_DISTANCE = 120

/** The standard rules for a player's first battles, with tasks and hints. */
export class Novice extends Standard {
  private readonly novice = this.match.seats.find(({ isBot }) => !isBot) ?? this.match.seats[0]
  private readonly rule = rows('newPlayerSpecRule').find(({ roleType }) => roleType === this.novice.roleType)
  private readonly hinted = new Set<string>()

  override setUp(): void {
    super.setUp()
    // The tasks of a side have ids from ten times its role type on.
    const isHis = (id: number) => Math.floor(id / 10) === this.novice.roleType
    const tasks = rows('battleTask')
      .filter(({ id, modes }) => isHis(id) && modes?.includes(this.match.plan.mode))
      .sort((a, b) => (a.step ?? 0) - (b.step ?? 0))
    this.novice.tasks = tasks.slice(0, TASK_FEATS[this.novice.roleType].length).map(({ id }) => ({ taskId: id, cnt: 0 }))
  }

  override begin(): void {
    super.begin()
    const enemy = this.match.seats.find(({ camp }) => camp !== this.novice.camp)
    const hint = rows('skillHint').find(({ roleId }) => roleId === enemy?.roleId)
    if (hint) this.match.after(NOVICE.skillHintAt, () => this.match.push('BATTLE_SKILL_HINT', { id: hint.id }, [this.novice]))
  }

  override credit(feat: Feat, seat: Seat): void {
    super.credit(feat, seat)
    const task = seat.tasks[TASK_FEATS[seat.roleType].indexOf(feat)]
    if (!task || task.cnt >= (rowOf('battleTask', task.taskId)?.taskCnt ?? 0)) return
    seat.tasks = seat.tasks.map((one) => (one === task ? { ...task, cnt: task.cnt + 1 } : one))
    this.match.push('BATTLE_UPDATE_BATTLE_TASK', { userID: seat.userID, battleTasks: seat.tasks })
  }

  override wentDown(hero: Hero, by?: Seat): void {
    this.hintOnce('BATTLE_NEW_PLAYER_SPEC_RULE', {})
    super.wentDown(hero, by)
  }

  override wentOut(hero: Hero): void {
    // Anybody is out after the third fall, so the next victim isn't simply the one after the last.
    if (this.nextVictim) this.hintOnce('BATTLE_NEW_PLAYER_RULE_HINT', { fiveElemId: this.nextVictim.element, userID: hero.seat.userID })
    super.wentOut(hero)
  }

  /** A novice who has been helped up can get away, because the ghost's bot leaves him alone for a while. */
  override rescuerChanged(hero: Hero): void {
    super.rescuerChanged(hero)
    if (hero.seat === this.novice && isStanding(hero)) this.match.bots.spare(hero)
  }

  override chaseChanged({ seat }: Hero, isChased: boolean): void {
    if (seat === this.novice) this.match.push(isChased ? 'BATTLE_AI_CHASE' : 'BATTLE_AI_CANCEL_CHASE', { userID: seat.userID }, [seat])
  }

  /** Metal is the first who can be killed. So that a novice isn't out after his first fall, he, who has the first seat, gets another element. */
  protected override drawElements(): number[] {
    const elements = super.drawElements()
    return elements[0] === ELEMENTS[0] ? elements.reverse() : elements
  }

  /** A human novice finds one of his element's keys before him. */
  protected override beforeDealing(): void {
    const { bags, lines } = this.match
    const { element, hero } = this.novice
    if (!element || !this.keyRow) return
    this.deck.splice(this.deck.indexOf(element), 1)
    const inwards = hero.pos.x < this.match.ground.width / 2 ? 0 : Math.PI
    bags.putDown(bags.newItem(this.keyRow, element), lines.endOfWalk(hero, ahead(hero.pos, inwards, GIFT_DISTANCE)), { isGift: true })
  }

  private hintOnce(name: 'BATTLE_NEW_PLAYER_SPEC_RULE' | 'BATTLE_NEW_PLAYER_RULE_HINT', more: object): void {
    if (!this.rule || this.hinted.has(name)) return
    this.hinted.add(name)
    this.match.push(name, { id: this.rule.id, ...more }, [this.novice])
  }
}
