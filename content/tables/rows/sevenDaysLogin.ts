/*
 * Makes one row per login day; without a reversed reward, its item is undefined and
 * `reverseRewards` false.
 */
import { loginRewards } from '../loginRewards'
import { sample } from '../sample'

export default sample(
  'sevenDaysLogin',
  loginRewards.map(([usual, reversed], i) => ({ id: i + 1, tipsItemId: usual.shownAs, reverseTipsItemId: reversed?.shownAs, reverseRewards: !!reversed })),
  { item: (row) => [row.tipsItemId, row.reverseTipsItemId] },
)
