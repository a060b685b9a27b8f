/*
 * Holds six prices by id, fixed amounts of emoney except for the first, which a script computes
 * from the seconds.
 */
import { sample } from '../sample'

const TEN_MINUTES = 600

/**
 * The first price counts each started ten minutes: 601 seconds give ceil(601 / 600) * 2 = 4
 * smoney. The 2 stands in the script and in smoney, so change both.
 */
export default sample('multiplePay', [
  { id: 1, cost_arg: { args: { script: ['seconds', `return Math.ceil(seconds / ${TEN_MINUTES}) * 2`], time: TEN_MINUTES, smoney: 2 } } },
  { id: 2, emoney: 20 },
  { id: 3, emoney: 30 },
  { id: 4, emoney: 10 },
  { id: 5, emoney: 60 },
  { id: 6, emoney: 50 },
])
