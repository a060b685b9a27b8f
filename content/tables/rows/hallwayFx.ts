/*
 * Lists three looks for the coffers: a plain one, one that is earned and one that is given. Each
 * takes the preview of the same name from `previews.hallwayFx`.
 */
import { earned, entryLinks, given, plain } from '../customizations'
import { previews } from '../customizePreviews'
import { sample } from '../sample'

export default sample(
  'hallwayFx',
  [
    { ...plain(1, '灯火', 'coffer'), previewArgs: previews.hallwayFx.plain },
    { ...earned('hallwayFx'), previewArgs: previews.hallwayFx.earned },
    { ...given('hallwayFx', '月照玄关', 'portal'), previewArgs: previews.hallwayFx.given },
  ],
  entryLinks,
)
