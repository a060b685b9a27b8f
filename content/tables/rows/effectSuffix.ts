import { CustomizeType } from '#common/define/Enums'
import { earned, givenId } from '../customizations'
import { sample } from '../sample'

/** For each kind of look the variants of what is earned and of what was given. They are drawn in `skeletons/effects.ts`. */
const suffixes = {
  moveFx: ['Lotus', 'Ripple'],
  itemFx: ['Gilt', 'Green'],
  hallwayFx: ['Firework', 'Moon'],
  reviveFx: ['Phoenix', 'Spring'],
  knockoutFx: ['Gale', 'Frost'],
}

export default sample(
  'effectSuffix',
  (Object.keys(suffixes) as (keyof typeof suffixes)[]).flatMap((kind) => {
    const customizeType = CustomizeType[kind]
    return [earned(kind).id, givenId(customizeType)].map((customizeId, i) => ({
      id: 10 * customizeType + i + 1,
      customizeType,
      customizeId,
      suffix: suffixes[kind][i],
    }))
  }),
)
