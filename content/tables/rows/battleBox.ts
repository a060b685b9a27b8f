import { sample } from '../sample'

const [COFFER, KEY_BOX, ITEM_BOX, SUPER_KEY_BOX] = [101, 102, 103, 104]

export default sample(
  'battleBox',
  [
    { id: 1, type: COFFER, openType: 1, openCount: 3 },
    { id: 2, type: KEY_BOX, skinId: 1 },
    { id: 3, type: ITEM_BOX, skinId: 1 },
    { id: 4, type: SUPER_KEY_BOX, skinId: 2 },
  ],
  { effect: (row) => [row.skinId] },
)
