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

/** Puts pieces of higher levels into the bag, and some of them on the roles. */
export function withEquipment(bag: Body[], roles: readonly Body[]): Body[] {
  const add = (id: number): string => bag[bag.push(newItem(bag.length + 1, id, 1)) - 1].rid
  for (const id of SPARE) add(id)
  for (const role of roles) {
    role.equipList = Object.fromEntries(Object.entries(WORN[role.id] ?? {}).map(([pos, id]) => [pos, add(id)]))
    role.equipsValue = equipmentScore(role, bag)
  }
  return bag
}
