/*
 * Defines three chests whose waiting time, in seconds, and coins grow with their type. Each can
 * yield one of three items.
 */
import { sample } from '../sample'

const HOUR = 3600
/**
 * Splits 100 evenly and rounds down, so three ids get a rate of 33 each.
 */
const chances = (...ids: number[]) => ids.map((id) => ({ id, rate: Math.floor(100 / ids.length) }))

export default sample(
  'box',
  [
    { id: 1, name: '木宝箱', boxType: 1, subType: 1, cd: HOUR, itemID: 901, moneyNumRange: [50, 100], itemOut: chances(801, 811, 21) },
    { id: 2, name: '铜宝箱', boxType: 2, subType: 1, cd: 3 * HOUR, itemID: 902, moneyNumRange: [150, 300], itemOut: chances(802, 4001, 22) },
    { id: 3, name: '金宝箱', boxType: 3, subType: 1, cd: 8 * HOUR, itemID: 903, moneyNumRange: [500, 900], itemOut: chances(803, 4013, 23) },
  ],
  { item: (row) => [row.itemID, ...row.itemOut.map(({ id }: { id: number }) => id)] },
)
