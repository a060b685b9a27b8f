/*
 * Gives each of four box types its open count, three for the coffer and one for the others, which
 * also have a fixed skin.
 */
import { sample } from '../sample'

const [COFFER, KEY_BOX, ITEM_BOX, SUPER_KEY_BOX] = [101, 102, 103, 104]

/** A coffer's look goes by its colour. */
export default sample(
  'battleBox',
  [
    { id: 1, type: COFFER, openType: 0, openCount: 3 },
    { id: 2, type: KEY_BOX, openCount: 1, skinId: 5 },
    { id: 3, type: ITEM_BOX, openCount: 1, skinId: 4 },
    { id: 4, type: SUPER_KEY_BOX, openCount: 1, skinId: 6 },
  ],
  { effect: (row) => [row.skinId] },
)
