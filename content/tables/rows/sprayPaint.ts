/*
 * Builds the sample spray paints from the shared customization helpers, giving two of them their
 * `resId` here.
 */
import { earned, entryLinks, given, plain } from '../customizations'
import { sample } from '../sample'

export default sample(
  'sprayPaint',
  [{ ...plain(1, '灯笼'), resId: 'lamp' }, { ...earned('sprayPaint'), resId: 'mirror' }, given('sprayPaint', '油纸伞', 'umbrella')],
  entryLinks,
)
