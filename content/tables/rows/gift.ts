import { SoundEnum } from '#common/define/SoundEnum'
import { sample } from '../sample'

/** `fxRes` is a meaning of `ui/kit/icons.ts`: picture and animation are drawn from it. */
const gift = (giftID: number, name: string, fxRes: string, costValue: number) => ({
  giftID,
  name,
  fxRes,
  costType: 'smoney',
  costValue,
  charm: costValue,
  heroism: costValue,
})

export default sample(
  'gift',
  [gift(1, '一盏清茶', 'tea', 10), gift(2, '纸鸢', 'kite', 30), { ...gift(3, '满城烟火', 'firework', 200), musicID: SoundEnum.Character_Got }],
  {
    music: (row) => [row.musicID],
  },
)
