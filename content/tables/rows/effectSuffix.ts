import { CustomizeType } from '#common/define/Enums'
import { earned, givenId } from '../customizations'
import { sample } from '../sample'

const { moveFx } = CustomizeType

/** The variants of footprints are drawn in `skeletons/effects.ts`. */
export default sample('effectSuffix', [
  { id: 1, customizeType: moveFx, customizeId: earned('moveFx').id, suffix: 'Lotus' },
  { id: 2, customizeType: moveFx, customizeId: givenId(moveFx), suffix: 'Ripple' },
])
