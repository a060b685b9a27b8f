import type { Body } from '#server/answers'
import { rowOf } from '#server/tables'

const PER_LEVEL = 20
const PER_ENTRY = 30

/** The pieces that a role wears, each with those of its entries that are meant for this role. */
function wornBy(role: Body, bag: readonly Body[]) {
  const worn = Object.values(role.equipList).flatMap((rid) => bag.find((item) => item.rid === rid) ?? [])
  return worn.map(({ id, misc }) => {
    const entries = Object.values<number[][]>(misc?.entryInfo ?? {}).flat()
    return { row: rowOf('item', id), entries: entries.filter(([roleID]) => roleID === role.id).map(([, entryID]) => rowOf('itemEntry', entryID)) }
  })
}

/** What a role's equipment is worth. */
export function equipmentScore(role: Body, bag: readonly Body[]): number {
  return wornBy(role, bag).reduce((score, { row, entries }) => score + PER_LEVEL * (row?.level ?? 0) + PER_ENTRY * entries.length, 0)
}

/** What a role's equipment adds, by rows of `valueDesc`, which also have the limits. */
export function equipmentBonuses(role: Body, bag: readonly Body[]): Record<number, number> {
  const sums: Record<number, number> = {}
  const given = wornBy(role, bag).flatMap(({ row, entries }) => [row, ...entries])
  for (const { id, value } of given.flatMap((one) => one?.divDesc?.descList ?? [])) {
    const max = rowOf('valueDesc', id)?.max || Number.POSITIVE_INFINITY
    sums[id] = Math.max(-max, Math.min(max, (sums[id] ?? 0) + value))
  }
  return sums
}
