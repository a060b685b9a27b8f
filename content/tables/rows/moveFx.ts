import { RoleType } from '#common/define/enums/roles'
import { earned, entryLinks, plain } from '../customizations'
import { sample } from '../sample'

export default sample(
  'moveFx',
  [
    { ...plain(1, '足印'), roleType: RoleType.ALL },
    { ...earned('moveFx'), roleType: RoleType.ALL },
  ],
  entryLinks,
)
