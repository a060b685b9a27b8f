import { RoleType } from '#common/define/enums/roles'
import { earned, entryLinks, plain } from '../customizations'
import { sample } from '../sample'

const forAll = { customize: 1, roleType: RoleType.ALL, width: 96, height: 96 }

export default sample(
  'sticker',
  [
    { ...plain(1, '点赞'), ...forAll, resId: 'like' },
    { ...earned('sticker'), ...forAll, resId: 'tea' },
  ],
  entryLinks,
)
