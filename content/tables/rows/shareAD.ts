import { sample } from '../sample'

/** The sample has no advertisements to show, so only sharing is on, and the change of a first win's giver, which shows none. */
export default sample('shareAD', [
  { id: 1, dayLimit: 0 },
  { id: 2, dayLimit: 0 },
  { id: 3, dayLimit: 0, args: { disTime: 3600 } },
  { id: 4, dayLimit: 3 },
  { id: 5, dayLimit: 1, args: { bonus: { smoney: 10 } } },
])
