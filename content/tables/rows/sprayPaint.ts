import { earned, entryLinks, plain } from '../customizations'
import { sample } from '../sample'

export default sample(
  'sprayPaint',
  [
    { ...plain(1, '灯笼'), resId: 'lamp' },
    { ...earned('sprayPaint'), resId: 'mirror' },
  ],
  entryLinks,
)
