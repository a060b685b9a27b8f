import { sample } from '../sample'

/** The sample has no advertisements. So only sharing is on, and changing the sender of the first win's gift, which needs none. */
export default sample('shareAD', [
  { id: 1, dayLimit: 0 },
  { id: 2, dayLimit: 0 },
  { id: 3, dayLimit: 0, args: { disTime: 3600 } },
  { id: 4, dayLimit: 3 },
  { id: 5, dayLimit: 1, args: { bonus: { smoney: 10 } } },
])
