/** The equipment that a month of play has brought. */
import type { Body } from '#server/answers'
import { equipmentScore } from '#server/items/score'
import { newItem } from '#server/newPlayer'

/** By role: the item in each slot. */
const WORN: Record<number, Record<number, number>> = {
  101: { 1: 4004, 2: 4013, 4: 4103 },
  103: { 1: 4025, 2: 4032, 3: 4002 },
  301: { 1: 4203 },
}
const SPARE = [4003, 4014, 4022, 4033, 4102, 4212, 4224, 4303]

/**
 * Adds a stack, and returns its number. That is made from the item's id, because a piece of equipment draws its bonuses from its number,
 * and a new item in the sample shouldn't change those of all others.
 */
export function put(bag: Body[], id: number, amount = 1): string {
  const copies = bag.filter((item) => item.id === id).length
  const item = newItem(10 * id + copies, id, amount)
  bag.push(item)
  return item.rid
}

/** Puts pieces of higher levels into the bag, and some of them on the roles. */
export function withEquipment(bag: Body[], roles: readonly Body[]): Body[] {
  for (const id of SPARE) put(bag, id)
  for (const role of roles) {
    role.equipList = Object.fromEntries(Object.entries(WORN[role.id] ?? {}).map(([pos, id]) => [pos, put(bag, id)]))
    role.equipsValue = equipmentScore(role, bag)
  }
  return bag
}
