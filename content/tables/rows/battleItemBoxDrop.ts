import { sample } from '../sample'

export default sample(
  'battleItemBoxDrop',
  [801, 802, 803].map((itemId, i) => ({ dropId: i + 1, itemId })),
  { item: (row) => [row.itemId] },
)
