/*
 * Moves items between the ground and the two bags of a seat, and pushes each of these changes. A
 * bag is a row of fixed slots that hold an item or null, so an item keeps its index while others
 * come and go. Dropping empties the slot and then lays the item down; picking checks first, takes
 * the item off the ground and then fills a slot. The item's own row decides which of the two bags
 * it belongs in.
 */
import type { Point } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { GARBLED, IN_USE, NO_SUCH, NOT_NOW, TOO_FAR } from '#server/battle/refusals'
import { isHuman, isStanding } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { bagEntry, groundEntry } from '#server/battle/snapshot'
import type { BagName, GroundItem, Hero, Item, Seat } from '#server/battle/state'
import type { Request } from '#server/requests'
import type { Row } from '#server/tables'

const PICKED_UP = 1

/** Items on the ground and in the players' bags. */
export class Bags extends Rule {
  onGround: readonly GroundItem[] = []

  newItem(row: Row<'item'>, color = 0): Item {
    // A `useCnt` of 0 counts as one use, too, which `??` would not give.
    return { uid: this.match.newUid(), row, color, usesLeft: row.useCnt || 1 }
  }

  /** The items in both bags, or in one of them. */
  itemsOf({ bags }: Seat, bag?: BagName): Item[] {
    // Positions in this list aren't slot numbers, because the empty slots are gone.
    return (bag ? bags[bag] : [...bags.key, ...bags.item]).filter((item) => item !== null)
  }

  find(seat: Seat, uid: number | undefined): Item | undefined {
    return this.itemsOf(seat).find((item) => item.uid === uid)
  }

  hasRoom(seat: Seat, item: Item): boolean {
    return seat.bags[bagFor(item)].includes(null)
  }

  pick(hero: Hero, { itemId }: Request): Refusal {
    const { lines, boxes, mode } = this.match
    const found = this.onGround.find(({ item }) => item.uid === itemId)
    if (!found) return NO_SUCH
    if (!isHuman(hero) || !isStanding(hero)) return NOT_NOW
    if (!lines.isNear(hero, found.pos, lines.pickReach)) return TOO_FAR
    // Has to be checked before the item leaves the ground, because `add` drops it without a word
    // when no slot is free.
    if (!this.hasRoom(hero.seat, found.item)) return '背包已满'
    this.onGround = this.onGround.filter((other) => other !== found)
    this.add(hero.seat, found.item)
    this.match.push('BATTLE_BRO_ITEM_DISAPPEAR', { itemId: found.item.uid })
    // Color 0, the default of `newItem`, ends here. The rest runs at every pick of a colored item,
    // also when somebody had dropped it before.
    if (!found.item.color) return
    boxes.showCoffer(hero.seat, found.item.color)
    mode.credit('key', hero.seat)
  }

  drop(hero: Hero, { itemId }: Request): Refusal {
    const item = this.find(hero.seat, itemId)
    if (!item) return NO_SUCH
    if (hero.task?.item === item) return IN_USE
    this.dropItem(hero, item)
  }

  swapKeys({ seat }: Hero, { sourcePos = -1, targetPos = -1 }: Request): Refusal {
    const keys = seat.bags.key
    // The default of -1 is no index of the array, so a request without a position is refused. An
    // empty slot holds null and is still an index, so a key can be moved to a free place.
    if (!(sourcePos in keys) || !(targetPos in keys)) return GARBLED
    ;[keys[sourcePos], keys[targetPos]] = [keys[targetPos], keys[sourcePos]]
    // Sent only to this player, because whoever gets it hears its sound.
    this.match.push('BATTLE_HERO_MOVE_ITEM', { userID: seat.userID, bag: 'key', sourcePos, targetPos }, [seat])
  }

  /** The item is lost when the bag is full. */
  add(seat: Seat, item: Item): void {
    const bag = bagFor(item)
    const index = seat.bags[bag].indexOf(null)
    if (index < 0) return
    seat.bags[bag][index] = item
    this.match.push('BATTLE_HERO_ADD_ITEM', { userID: seat.userID, bag, index, addType: PICKED_UP, item: bagEntry(this.match, item) })
  }

  remove(seat: Seat, item: Item): void {
    const slots = seat.bags[bagFor(item)]
    // Leaves a gap instead of closing up, so that the other items keep their indexes. The item
    // must be in its bag.
    slots[slots.indexOf(item)] = null
    this.match.push('BATTLE_HERO_REMOVE_ITEM', { userID: seat.userID, uid: item.uid })
  }

  /** Empties both bags, or one, onto the ground. */
  dropAll(hero: Hero, bag?: BagName): void {
    // `itemsOf` returns a new array, so the slots can be emptied while the loop runs.
    for (const item of this.itemsOf(hero.seat, bag)) this.dropItem(hero, item)
  }

  putDown(item: Item, pos: Point, more?: Partial<GroundItem>): void {
    const lying = { item, pos, ...more }
    this.onGround = [...this.onGround, lying]
    this.match.push('BATTLE_BRO_ITEM_APPEAR', groundEntry(lying))
  }

  private dropItem({ seat, pos }: Hero, item: Item): void {
    this.remove(seat, item)
    this.putDown(item, pos, { droppedBy: seat.userID })
  }
}

function bagFor({ row }: Item): BagName {
  return row.misc?.isKey ? 'key' : 'item'
}
