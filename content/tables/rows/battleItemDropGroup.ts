import { sample } from '../sample'

/** What item boxes hold, as weights by item: in the town, in the battleground, in hunting. */
export const dropGroups: Record<number, number>[] = [
  { 801: 24, 802: 12, 803: 6, 804: 6, 805: 12, 806: 6, 807: 6, 808: 6, 809: 6, 810: 6, 815: 6, 816: 6 },
  { 821: 40, 822: 20, 801: 20, 805: 10, 809: 10 },
  { 802: 25, 809: 25, 810: 25, 815: 25 },
]

export default sample(
  'battleItemDropGroup',
  dropGroups.map((weights, i) => ({ dropGroupId: i + 1, mayDropGroups: Object.entries(weights).map(([id, weight]) => [Number(id), weight]) })),
  { battleItemBoxDrop: (row) => row.mayDropGroups.map(([id]: number[]) => id) },
)
