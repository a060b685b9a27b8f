/*
 * Lists the movement effects by side. The two plain ones belong to humans and to ghosts, while the
 * earned and the given one have RoleType.ALL. The links are the shared ones, without additions.
 */
import { RoleType } from '#common/define/Enums'
import { earned, entryLinks, given, plain } from '../customizations'
import { previews } from '../customizePreviews'
import { sample } from '../sample'

export default sample(
  'moveFx',
  [
    { ...plain(1, '足印', 'run'), roleType: RoleType.HUMAN, previewArgs: previews.moveFx.plain },
    { ...plain(2, '幽光', 'ghost'), roleType: RoleType.GHOST, previewArgs: previews.moveFx.plainOfGhosts },
    { ...earned('moveFx'), roleType: RoleType.ALL, previewArgs: previews.moveFx.earned },
    { ...given('moveFx', '踏浪而行', 'water'), roleType: RoleType.ALL, previewArgs: previews.moveFx.given },
  ],
  entryLinks,
)
