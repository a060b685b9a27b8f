import { EntityType } from '#battle/define/EntityType'
import { BattleTitleId, ELEMENTS, EvaluateId, GameModeID, ItemSubType, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { Mode } from '#server/battle/modes/Mode'
import { least } from '#server/battle/points'
import { hearsHeartbeat, isDowned, isStanding } from '#server/battle/rules/conditions'
import type { Box, Hero, Outcome, Seat } from '#server/battle/state'
import { STANDARD, STATUS } from '#server/battle/tuning'
import { constant, rows } from '#server/tables'

const HEARTBEAT_HINT = 52

/** Five humans must open three of five coffers; the ghost must get them all down or out. */
export class Standard extends Mode {
  readonly length = STANDARD.length
  protected readonly scores = {
    stage: EvaluateId.HUMAN_OPEN_HALLWAY,
    rescue: EvaluateId.HUMAN_SAVE_TEAMMATE,
    down: EvaluateId.GHOST_KO_ENEMY,
    elimination: EvaluateId.GHOST_KILL_ENEMY,
    humanSkill: 11,
    ghostSkill: 12,
  }
  protected readonly keyRow = rows('item').find(({ misc }) => misc?.isKey && !misc.isSuperKey)
  /** The colours of the keys that are still to come: one for each stage. Dealing them is the match's clock. */
  protected deck: number[] = []
  private readonly humans = this.match.campOf(RoleType.HUMAN)
  private readonly ghosts = this.match.campOf(RoleType.GHOST)
  /** Beginners who haven't heard the ghost yet. */
  private unwarned: Seat[] = []

  setUp(): void {
    const { random, ground, heroes, boxes } = this.match
    const { human, ghost, coffer } = ground.places
    const elements = this.drawElements()
    for (const [i, seat] of this.humans.entries()) {
      seat.element = elements[i]
      heroes.spawn(seat, human[i])
      this.giveChosenItems(seat)
    }
    for (const seat of this.ghosts) {
      heroes.spawn(seat, ghost[0])
      if (seat.isBot && !seat.itemIds?.length) seat.itemIds = random.shuffle(ghostItemIds()).slice(0, 1)
      this.giveChosenItems(seat)
    }
    const places = random.shuffle(coffer)
    for (const [i, color] of ELEMENTS.entries()) boxes.addCoffer(places[i], color)
    this.deck = this.newDeck(boxes.coffers)
    this.beforeDealing()
    for (let i = 0; i < STANDARD.firstKeyBoxes; i++) this.deal()
    this.addItemBoxes(STANDARD.itemBoxes)
  }

  begin(): void {
    // Whoever has never played has no stars on his card.
    this.unwarned = this.humans.filter(({ isBot, card }) => !isBot && (card.modeData?.[GameModeID.free]?.humanStar ?? 0) <= constant('freeNewPlayerTip'))
    for (const { hero } of this.ghosts) {
      this.match.skills.startCoolDowns(hero, STANDARD.headStart)
      this.match.statuses.give(hero, STATUS.truce)
    }
    for (let i = 1; i <= this.deck.length; i++) this.match.after(i * STANDARD.keyBoxEvery, () => this.deal())
    this.match.after(STANDARD.superKeyAt, () => this.addSuperKey())
  }

  /** Explains the first heartbeat. */
  override step(): void {
    const warned = this.unwarned.filter(({ hero }) => this.ghosts.some((ghost) => hearsHeartbeat(hero, ghost.hero)))
    if (warned.length === 0) return
    this.unwarned = this.unwarned.filter((seat) => !warned.includes(seat))
    this.match.push('BATTLE_NEW_PLAYER_RULE_HINT', { id: HEARTBEAT_HINT }, warned)
  }

  /** The match ends with the fall of the last human in play, so he is out at once. */
  override wentDown(hero: Hero, by?: Seat): void {
    if (this.inPlay().length === 1) this.match.life.eliminate(hero, by)
    else super.wentDown(hero, by)
  }

  /** Only the lowest element that is still in play can be killed. */
  override killable(): Hero[] {
    const { nextVictim } = this
    return nextVictim && isDowned(nextVictim.hero) ? [nextVictim.hero] : []
  }

  override wentOut(_hero: Hero): void {
    if (this.inPlay().length === 1) this.match.elements.callEscapeDoor()
  }

  outcome(): Outcome | null {
    const { boxes, elements, time } = this.match
    if (boxes.fullCoffers.length >= STANDARD.coffersToWin) return { teamResult: wonBy(RoleType.HUMAN), winners: this.humans }
    // The ghost wins against all others, because whoever escapes wins only for himself.
    if (elements.escape) return { teamResult: wonBy(RoleType.GHOST), winners: [...this.ghosts, elements.escape.seat], escape: elements.escape }
    const isOver = time >= this.length || !this.humans.some(({ hero }) => isStanding(hero))
    return isOver ? { teamResult: wonBy(RoleType.GHOST), winners: this.ghosts } : null
  }

  mvpTitle({ roleType }: Seat): BattleTitleId {
    return roleType === RoleType.HUMAN ? BattleTitleId.HUMAN_MVP : BattleTitleId.GHOST_MVP
  }

  /** The only human who can be killed now. */
  protected get nextVictim(): Seat | undefined {
    return least(this.inPlay(), ({ element }) => element)
  }

  /** In the order of the seats. */
  protected drawElements(): number[] {
    return this.match.random.shuffle(ELEMENTS)
  }

  protected beforeDealing(): void {}

  /** The keys of some colours come earlier than others, so that the coffers are completed one after another. */
  private newDeck(coffers: readonly Box[]): number[] {
    const { random } = this.match
    const keys = random
      .shuffle(coffers)
      .flatMap(({ row, color }, rank) => Array.from({ length: row.openCount ?? 0 }, () => ({ color, place: rank + STANDARD.mixing * random.next() })))
    return keys.sort((a, b) => b.place - a.place).map(({ color }) => color)
  }

  private inPlay(): Seat[] {
    return this.humans.filter(({ overTime }) => overTime === null)
  }

  private deal(): void {
    const color = this.deck.pop()
    if (color && this.keyRow) this.match.boxes.addBox(EntityType.KeyBox, this.match.bags.newItem(this.keyRow, color))
  }

  private addSuperKey(): void {
    const [coffer] = this.match.boxes.unfinishedCoffers
    const row = rows('item').find(({ misc }) => misc?.isSuperKey && Number(misc.keyColor) === coffer?.color)
    if (row) this.match.boxes.addBox(EntityType.SuperKeyBox, this.match.bags.newItem(row))
  }
}

export function wonBy(winner: RoleType): Outcome['teamResult'] {
  return Object.fromEntries([RoleType.HUMAN, RoleType.GHOST].map((side) => [side, side === winner ? BattleResult.WON : BattleResult.LOST]))
}

function ghostItemIds(): number[] {
  return rows('item')
    .filter(({ subType }) => subType === ItemSubType.GuiJu)
    .map(({ id }) => id)
}
