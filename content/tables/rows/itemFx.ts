import { earned, entryLinks, plain } from '../customizations'
import { sample } from '../sample'

export default sample(
  'itemFx',
  [
    { ...plain(1, '纸鹤'), subId: 803 },
    { ...earned('itemFx'), subId: 803 },
  ],
  { item: (row) => [...entryLinks.item(row), row.subId] },
)
