/*
 * Builds three knockout effects, one with each shared builder, and sets the preview after the
 * spread so that it wins over a field of that name in the entry.
 */
import { earned, entryLinks, given, plain } from '../customizations'
import { previews } from '../customizePreviews'
import { sample } from '../sample'

export default sample(
  'knockoutFx',
  [
    { ...plain(1, '灯灭', 'out'), previewArgs: previews.knockoutFx.plain },
    { ...earned('knockoutFx'), previewArgs: previews.knockoutFx.earned },
    { ...given('knockoutFx', '霜落无声', 'freeze'), previewArgs: previews.knockoutFx.given },
  ],
  entryLinks,
)
