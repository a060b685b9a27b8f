/*
 * Runs the boxes of a match: how they appear, how heroes open them, and who knows which coffer.
 * Both ways of opening pass through `objection` to `begin`, which starts a task for the hero;
 * `updateSpeed` sets when it ends, and `finish` then counts a stage or empties the box. Progress
 * isn't ticked: an opening stores a progress, a speed and the time at which both held, and the
 * present value is computed from them. Times are in milliseconds and speeds in percent per second.
 * A box has at most one opening, from `begin` until it is finished or cancelled.
 */
import { EntityType } from '#battle/define/EntityType'
import { BattleLikeType, INTERRUPT_TYPE, RoleType, StatusProp } from '#common/define/Enums'
import type { Point } from '#server/battle/points'
import { heading, hundredths } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { IN_USE, NO_SUCH, NOT_NOW, TOO_FAR } from '#server/battle/refusals'
import { bonusOf, factorOf, isFree, isHuman } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { boxEntry, idOf, kindOf } from '#server/battle/snapshot'
import type { Box, Cause, Hero, Item, Opening, Seat } from '#server/battle/state'
import { BOXES, STATUS } from '#server/battle/tuning'
import type { Request } from '#server/requests'
import { rowOf, rows } from '#server/tables'
import { pickByWeight } from '#server/weighted'

/** Boxes hold one item each and go when they are opened. Coffers stay, and take a key for each stage. */
export class Boxes extends Rule {
  all: readonly Box[] = []
  /** In the order in which they were completed. */
  readonly fullCoffers: Box[] = []

  get coffers(): Box[] {
    return this.all.filter(isCoffer)
  }

  /** The coffers that aren't full, those with the most stages first. */
  get unfinishedCoffers(): Box[] {
    // The filter has made a new array, so sorting doesn't disturb `all`. Sealing takes coffers
    // from the front, so the most advanced ones are hit first.
    return this.coffers.filter((coffer) => !this.fullCoffers.includes(coffer)).sort((a, b) => b.stages - a.stages)
  }

  isSealed({ seal }: Box): boolean {
    // No timer removes a seal. It stays on the box and simply stops counting once its end has
    // passed.
    return !!seal && seal.endTime > this.match.time
  }

  progressOf({ progress, speed, since }: Opening): number {
    // With a progress of 20, a speed of 10 and 3000 ms gone by, this is 20 + 30 = 50. The limit
    // keeps a late call from going beyond 100.
    return hundredths(Math.min(100, progress + (speed * (this.match.time - since)) / 1000))
  }

  // --- appearing

  addCoffer(pos: Point, color: number): void {
    this.add(EntityType.CofferBox, pos, color)
  }

  /** Puts a new box on a free place. */
  addBox(kind: EntityType, content: Item): void {
    const { ground, random } = this.match
    // Places are compared by identity, which works because `add` keeps the very object as the
    // box's `pos`.
    const pos = random.pick(ground.places.box.filter((place) => !this.all.some((box) => box.pos === place)))
    // When all places are taken, the same content waits and tries again, so it isn't lost.
    if (pos) this.add(kind, pos, 0, content)
    else this.match.after(BOXES.itemBoxTime, () => this.addBox(kind, content))
  }

  addItemBox(): void {
    const { plan, random, bags } = this.match
    // The way goes from the map to its drop group, from there to a drop drawn by weight, and on to
    // the item. Where a link is missing, the result is undefined and no box appears.
    const lots: [dropId: number, weight: number][] = rowOf('battleItemDropGroup', rowOf('map', plan.mapId)?.dropGroupId)?.mayDropGroups ?? []
    const [dropId] = pickByWeight(lots, ([, weight]) => weight, random.next()) ?? []
    const row = rowOf('item', rowOf('battleItemBoxDrop', dropId)?.itemId)
    if (row) this.addBox(EntityType.ItemBox, bags.newItem(row))
  }

  private add(kind: EntityType, pos: Point, color: number, content?: Item): void {
    const row = rows('battleBox').find(({ type }) => type === kind)
    if (!row) return
    const box: Box = { uid: this.match.newUid(), row, pos, color, stages: 0, content, peeks: new Map(), opening: null }
    this.all = [...this.all, box]
    // Only a super key box tells what is in it; for other kinds `itemId` is undefined.
    this.match.push('BATTLE_BRO_BOX_APPEAR', {
      boxList: [{ ...boxEntry(this.match, box), itemId: kind === EntityType.SuperKeyBox ? content?.row.id : undefined }],
    })
  }

  // --- opening

  open(hero: Hero, { boxId, radian }: Request): Refusal {
    const { lines, bags } = this.match
    const box = this.all.find(({ uid }) => uid === boxId)
    if (!box) return NO_SUCH
    if (!lines.isNear(hero, box.pos, lines.pickReach)) return TOO_FAR
    const key = isCoffer(box) ? bags.itemsOf(hero.seat, 'key').find(({ color }) => color === box.color) : undefined
    // In a directed match a coffer opens without a key. Then `key` stays undefined and `finish`
    // has none to take away.
    if (isCoffer(box) && !key && !this.match.isDirected) return '没有对应的钥匙'
    const objection = this.objection(hero, box)
    if (objection) return objection
    this.begin(box, { hero, key, isRemote: false }, radian)
  }

  openFromAfar(hero: Hero, { itemUid, radian }: Request): Refusal {
    const key = this.match.bags.find(hero.seat, itemUid)
    // The super key's color chooses the coffer, so neither `boxId` nor the distance matters here.
    // Without a `keyColor` the number is NaN, which equals no color.
    const box = key?.row.misc?.isSuperKey && this.coffers.find(({ color }) => color === Number(key.row.misc.keyColor))
    if (!box) return NO_SUCH
    const objection = this.objection(hero, box)
    if (objection) return objection
    this.begin(box, { hero, key, isRemote: true }, radian)
  }

  cancel(hero: Hero, { boxId }: Request): Refusal {
    const box = this.openedBy(hero)
    // The id must match, so that a request about another box doesn't stop the present opening.
    if (!box || box.uid !== boxId) return NOT_NOW
    this.match.tasks.cancel(hero, INTERRUPT_TYPE.INITIATIVE)
  }

  /** After a change of whatever the speed of the hero's opening depends on. */
  updateSpeed(hero: Hero): void {
    const box = this.openedBy(hero)
    if (!box?.opening) return
    const { opening } = box
    // A time of 4000 ms gives 100000 / 4000 = 25 percent per second.
    const speed = hundredths((100 * 1000) / this.timeFor(box, opening))
    if (speed === opening.speed) return
    // Has to be computed before `speed` and `since` change, because `progressOf` reads both. What
    // was done at the old speed is kept, and the new one counts only from now on.
    const progress = this.progressOf(opening)
    Object.assign(opening, { progress, speed, since: this.match.time })
    this.match.push('BATTLE_OPEN_BOX_SPEED', { heroUid: hero.uid, boxId: box.uid, progress, speed, itemUid: opening.isRemote ? opening.key?.uid : undefined })
    // The time that the rest takes: at a progress of 50 and a speed of 20, it is 50 / 20 * 1000 =
    // 2500 ms.
    this.match.tasks.finishAfter(hero, ((100 - progress) / speed) * 1000, () => this.finish(box, opening))
  }

  seal(coffer: Box, time: number, cause: Cause): void {
    const endTime = this.match.time + time
    // A seal that lasts longer stays.
    if (coffer.seal && coffer.seal.endTime > endTime) return
    coffer.seal = { endTime, cause }
    // Comes before the cancelling, because the client announces the seal only while somebody is still opening the coffer.
    const seal = { boxUid: coffer.uid, blockEndTime: this.match.toServerTime(endTime), blockType: kindOf(cause), blockSourceId: idOf(cause) }
    this.match.push('BATTLE_EFFECT_BROKEN_ARRAY_BLOCK', seal)
    if (coffer.opening) this.match.tasks.cancel(coffer.opening.hero)
  }

  /** Sends no push. */
  setStages(coffer: Box, stages: number): void {
    coffer.stages = stages
    // The check for membership keeps a coffer from being listed twice when its stages are set
    // again. Lowering them later doesn't take it off the list.
    if (stages === coffer.row.openCount && !this.fullCoffers.includes(coffer)) this.fullCoffers.push(coffer)
  }

  private openedBy(hero: Hero): Box | undefined {
    return this.all.find(({ opening }) => opening?.hero === hero)
  }

  /**
   * Undefined means that the opening may begin. Both ways of opening ask this last, after their
   * own checks of key and distance.
   */
  private objection(hero: Hero, box: Box): string | undefined {
    if (!isHuman(hero) || !isFree(hero, 'STATUS_TYPE_NO_OPEN_ACTION') || this.fullCoffers.includes(box)) return NOT_NOW
    if (this.isSealed(box)) return '玄关已被封闭'
    return box.opening ? IN_USE : undefined
  }

  private begin(box: Box, { hero, key, isRemote }: Pick<Opening, 'hero' | 'key' | 'isRemote'>, radian = heading(hero.pos, box.pos)): void {
    // The speed starts at 0 so that `updateSpeed` sees a change, sends the first speed and
    // schedules the end.
    const opening = { hero, key, isRemote, progress: 0, speed: 0, since: this.match.time }
    this.match.tasks.begin(hero, {
      kind: 'opening',
      item: key,
      cancel: (interruptType) => {
        box.opening = null
        this.match.push('BATTLE_BRO_CANCEL_OPEN_BOX', { ...openerOf(box, opening), interruptType })
      },
    })
    box.opening = opening
    hero.dir = radian
    if (isCoffer(box)) this.learn(hero.seat, box)
    this.match.push('BATTLE_BRO_OPEN_BOX', { ...openerOf(box, opening), radian })
    // Comes last, because it finds the box by its `opening`, and so the push about the speed
    // follows the one about the opening.
    this.updateSpeed(hero)
  }

  private timeFor(box: Box, { hero, key, isRemote }: Opening): number {
    // No bonus touches this time, so a later `updateSpeed` finds the same speed and does nothing.
    if (isRemote) return key?.row.useTime || BOXES.stageTime
    if (!isCoffer(box)) return (box.row.type === EntityType.ItemBox ? BOXES.itemBoxTime : BOXES.keyBoxTime) / factorOf(bonusOf(hero, StatusProp.BoxSpeed))
    const byElement = rowOf('fiveElem', hero.seat.element)?.openSafeBoxSpeedPercent?.[box.color] ?? 0
    const losses = this.match.campOf(hero.seat.camp).filter(({ overTime }) => overTime !== null).length
    // The bonuses are added up before they divide the time, so 20 by element and 10 by status act
    // as one of 30. Each seat of the camp that has an `overTime` adds `bonusPerLoss`.
    return BOXES.stageTime / factorOf(byElement + bonusOf(hero, StatusProp.CofferSpeed) + losses * BOXES.bonusPerLoss)
  }

  private finish(box: Box, opening: Opening): void {
    const { hero, key } = opening
    // Cleared first, so that an `updateSpeed` caused by what follows finds no opening to schedule
    // again.
    box.opening = null
    hero.seat.openings++
    // The key is used up only here, so a cancelled opening costs none.
    if (key) this.match.bags.remove(hero.seat, key)
    this.match.push('BATTLE_BRO_OPEN_BOX_FINISH', openerOf(box, opening))
    if (isCoffer(box)) this.countStage(box, hero)
    else this.empty(box)
  }

  private countStage(coffer: Box, hero: Hero): void {
    const { statuses, talk, mode } = this.match
    // Has to come before `setStages`. While all coffers are at 0, this is the first stage of the
    // match; a moment later the condition would no longer hold.
    if (this.coffers.every(({ stages }) => stages === 0)) statuses.give(hero, STATUS.firstStage)
    hero.seat.stages++
    this.setStages(coffer, coffer.stages + 1)
    if (hero.seat.element !== coffer.color) talk.warn(RoleType.GHOST, coffer.pos)
    talk.offerLike(hero.seat, BattleLikeType.LIKE, this.match.campOf(hero.seat.camp))
    mode.credit('stage', hero.seat)
  }

  private empty(box: Box): void {
    this.all = this.all.filter((other) => other !== box)
    this.match.push('BATTLE_BRO_BOX_DISAPPEAR', { boxId: box.uid })
    if (box.content) this.match.bags.putDown(box.content, box.pos)
    // Only item boxes come back, with an item drawn anew.
    if (box.row.type === EntityType.ItemBox) this.match.after(BOXES.itemBoxReturn, () => this.addItemBox())
  }

  // --- knowing where a coffer stands

  remember(seat: Seat, { boxId }: Request): Refusal {
    const coffer = this.coffers.find(({ uid }) => uid === boxId)
    if (!coffer) return NO_SUCH
    // Goes on by color, which relies on no two coffers having the same one.
    this.showCoffer(seat, coffer.color)
  }

  showCoffer(seat: Seat, color: number): void {
    const coffer = this.coffers.find((one) => one.color === color)
    // `learn` tells the teammates but not this player, so his own push is sent here, and only if
    // the coffer was new to him.
    if (coffer && this.learn(seat, coffer)) this.match.push('BATTLE_BOX_COLOR', { userID: seat.userID, boxId: coffer.uid })
  }

  /** Teammates with 幕眼 learn it, too. Returns false when the player knew the coffer already. */
  private learn(seat: Seat, { uid }: Box): boolean {
    if (seat.knownCoffers.includes(String(uid))) return false
    seat.knownCoffers.push(String(uid))
    // `muYanTime` is in seconds and the server's time in milliseconds. The player himself is left
    // out, because the coffer was added to his list just before.
    const seesMore = ({ card, knownCoffers }: Seat) => card.muYanTime * 1000 > this.match.toServerTime() && !knownCoffers.includes(String(uid))
    for (const mate of this.match.campOf(seat.camp).filter(seesMore)) {
      mate.knownCoffers.push(String(uid))
      this.match.push('BATTLE_BOX_COLOR', { userID: mate.userID, boxId: uid })
    }
    return true
  }
}

function isCoffer({ row }: Box): boolean {
  return row.type === EntityType.CofferBox
}

/** The client only checks whether `isUseItemOpen` is there, so it is left out for ordinary openings. */
function openerOf(box: Box, { hero, key, isRemote }: Opening) {
  return { userID: hero.seat.userID, boxId: box.uid, ...(isRemote && { isUseItemOpen: true, itemUid: key?.uid }) }
}
