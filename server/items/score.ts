import type { Body } from '#server/answers'
import { rowOf } from '#server/tables'

const PER_LEVEL = 20
const PER_ENTRY = 30

/** What a role's equipment is worth: the levels of its pieces, and the entries that are meant for it. */
export function equipmentScore(role: Body, bag: readonly Body[]): number {
  const worn = Object.values(role.equipList).flatMap((rid) => bag.find((item) => item.rid === rid) ?? [])
  return worn.reduce((score, { id, misc }) => {
    const entries = Object.values<number[][]>(misc?.entryInfo ?? {}).flat()
    return score + PER_LEVEL * (rowOf('item', id)?.level ?? 0) + PER_ENTRY * entries.filter(([roleID]) => roleID === role.id).length
  }, 0)
}
