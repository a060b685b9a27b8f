/*
 * Numbers the particle effects from 1 and places them in the EFFECT bundle.
 */
import { BundleDefine } from '#common/define/Enums'
import { sample } from '../sample'

export default sample(
  'particleEffect',
  ['leaves', 'sparks'].map((url, i) => ({ id: i + 1, bundleName: BundleDefine.EFFECT, url })),
)
