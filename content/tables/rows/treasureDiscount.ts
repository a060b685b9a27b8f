import { sample } from '../sample'

/** The discounts' values, in tenths of the price. Only the server reads this table. */
export default sample('treasureDiscount', [
  { id: 1, value: 5, seconds: 3600 },
  { id: 2, value: 8, seconds: 3600 },
])
