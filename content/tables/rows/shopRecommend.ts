/*
 * Orders the recommended goods: the position gives `id` and `order` alike. The type is written by
 * hand and has to fit the goods that `shopID` names.
 */
import { ShopRecommendType } from '#common/define/Enums'
import { sample } from '../sample'

const { ROLE, SKIN, ITEM } = ShopRecommendType

const recommended: [goodType: ShopRecommendType, shopID: number][] = [
  [SKIN, 10102],
  [ROLE, 112],
  [ROLE, 111],
  [ROLE, 115],
  [ITEM, 50_001],
  [ITEM, 50_011],
  [ITEM, 20_002],
  [ITEM, 20_004],
]

export default sample(
  'shopRecommend',
  recommended.map(([goodType, shopID], i) => ({ id: i + 1, order: i + 1, goodType, shopID })),
  { shop: (row) => [row.shopID] },
)
