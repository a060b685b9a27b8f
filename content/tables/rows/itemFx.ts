/*
 * Builds the item effects with the shared customization builders. Each row adds a subId to its
 * entry, and the link function appends that id to the item links that entryLinks already yields.
 */
import { earned, entryLinks, given, plain } from '../customizations'
import { previews } from '../customizePreviews'
import { sample } from '../sample'

export default sample(
  'itemFx',
  [
    { ...plain(1, '纸鹤', 'crane'), subId: 803, previewArgs: previews.itemFx.plain },
    { ...earned('itemFx'), subId: 803, previewArgs: previews.itemFx.earned },
    { ...given('itemFx', '青羽纸鹤', 'kite'), subId: 803, previewArgs: previews.itemFx.given },
    { ...plain(2, '一缕青烟', 'incense'), subId: 816, previewArgs: previews.itemFx.incense },
  ],
  { item: (row) => [...entryLinks.item(row), row.subId] },
)
