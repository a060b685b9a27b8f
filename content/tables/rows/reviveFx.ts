/*
 * Builds the revive effects with the shared builders, one plain, one earned and one given, each
 * with a preview of its own.
 */
import { earned, entryLinks, given, plain } from '../customizations'
import { previews } from '../customizePreviews'
import { sample } from '../sample'

export default sample(
  'reviveFx',
  [
    { ...plain(1, '重燃', 'candle'), previewArgs: previews.reviveFx.plain },
    { ...earned('reviveFx'), previewArgs: previews.reviveFx.earned },
    { ...given('reviveFx', '春风又绿', 'wood'), previewArgs: previews.reviveFx.given },
  ],
  entryLinks,
)
