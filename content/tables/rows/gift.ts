/*
 * Builds the gifts that players send each other. `worth` is both charm and heroism, and also the
 * price in `smoney` unless another is given. `item.ts` makes an item of each row, under the id 100
 * + `giftID`.
 */
import { SoundEnum } from '#common/define/SoundEnum'
import { sample } from '../sample'

/** `fxRes` is a meaning of `ui/kit/icons.ts`: picture and animation are drawn from it. */
const gift = (giftID: number, name: string, fxRes: string, worth: number, costType = 'smoney', costValue = worth) => ({
  giftID,
  itemID: 100 + giftID,
  name,
  fxRes,
  costType,
  costValue,
  charm: worth,
  heroism: worth,
})

/**
 * Gift 1 costs 10 `smoney` for 10 charm, while gift 6 names its own price: 52 `emoney` for 520
 * charm.
 */
export default sample(
  'gift',
  [
    gift(1, '一盏清茶', 'tea', 10),
    gift(2, '纸鸢', 'kite', 30),
    { ...gift(3, '满城烟火', 'firework', 200), musicID: SoundEnum.Character_Got },
    gift(4, '热饺子', 'food', 1, 'money', 100),
    gift(5, '祈愿纸船', 'boat', 5, 'money', 500),
    gift(6, '长明灯', 'lamp', 520, 'emoney', 52),
  ],
  { music: (row) => [row.musicID], item: (row) => [row.itemID] },
)
