/*
 * Pairs five rising point values with rewards and numbers the levels from 1 by their place in the
 * list.
 */
import { ItemId } from '#common/define/Enums'
import { items, skin } from '../activities/row'
import { sample } from '../sample'

const LEVELS: [points: number, bonus: object][] = [
  [100, { money: 2000 }],
  [250, items(ItemId.EXP_CARD3)],
  [450, { smoney: 200 }],
  [900, { emoney: 100 }],
  [1500, skin(11102)],
]

export default sample(
  'activity_30',
  LEVELS.map(([levelUpValue, bonus], i) => ({ level: i + 1, levelUpValue, bonus })),
)
