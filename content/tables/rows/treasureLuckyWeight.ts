/*
 * Gives each range of luck its weight; the ranges meet without gaps from 0 to 100.
 */
import { sample } from '../sample'

export default sample('treasureLuckyWeight', [
  { id: 1, luckyValueRange: [0, 39], weight: 10 },
  { id: 2, luckyValueRange: [40, 79], weight: 40 },
  { id: 3, luckyValueRange: [80, 99], weight: 110 },
  { id: 4, luckyValueRange: [100, 100], weight: 99_010 },
])
