/*
 * Lists the styles of honour announcements. The two plain ones belong to one camp each; the earned
 * and the given one serve both.
 */
import { RoleType } from '#common/define/Enums'
import { earned, entryLinks, given, plain } from '../customizations'
import { sample } from '../sample'

export default sample(
  'honorTip',
  [
    { ...plain(1, '五行捷报'), roleType: RoleType.HUMAN, resId: '1' },
    { ...plain(2, '审判捷报'), roleType: RoleType.GHOST, resId: '2' },
    { ...earned('honorTip'), roleType: RoleType.ALL, resId: '3' },
    { ...given('honorTip', '碧水传音', '4'), roleType: RoleType.ALL },
  ],
  entryLinks,
)
