import { sample } from '../sample'

/** In tenths of the price. Only the server reads them. */
export default sample('treasureDiscount', [
  { id: 1, value: 5, seconds: 3600 },
  { id: 2, value: 8, seconds: 3600 },
])
