/*
 * Lists what can drop: two drops written here, then those of the gift bags.
 */
import { giftBagDrops } from '../giftBagDrops'
import { sample } from '../sample'

/**
 * Each entry of `dropItems` starts with the item's id, which is all that the link takes. The third
 * numbers add up to 100 in both drops here.
 */
export default sample(
  'drop',
  [
    {
      dropID: 1,
      dropItems: [
        [801, 1, 60],
        [802, 1, 30],
        [803, 1, 10],
      ],
    },
    {
      dropID: 2,
      dropItems: [
        [811, 1, 70],
        [812, 1, 30],
      ],
    },
    ...giftBagDrops,
  ],
  { item: (row) => row.dropItems.map(([id]: number[]) => id) },
)
