import { sample } from '../sample'
import { dropGroups } from './battleItemDropGroup'

const itemIds = new Set(dropGroups.flatMap(Object.keys).map(Number))

/** A drop has the id of its item. */
export default sample(
  'battleItemBoxDrop',
  [...itemIds].map((itemId) => ({ dropId: itemId, itemId })),
  { item: (row) => [row.itemId] },
)
