import { sample } from '../sample'
import skins from './skin'

const FOR_ALL = 1
const FOR_OWNERS = 2
const FREE_SKINS = [10101, 10201, 10301, 10401, 10501, 30101]
/** The hider's role id. He and his disguises have no face, and so no avatar. */
const FACELESS = 119

/** An address of the local server, which draws the avatars. */
export const avatarOf = (skinId: number) => `/avatar?skin=${skinId}`

export default sample(
  'avatar',
  (skins.rows as readonly { id: number; roleID?: number }[])
    .filter(({ id, roleID }) => roleID && roleID !== FACELESS && Math.floor(id / 100) === roleID)
    .map(({ id: skinId }) => ({
      id: skinId,
      avatar: avatarOf(skinId),
      ...(FREE_SKINS.includes(skinId) ? { type: FOR_ALL } : { type: FOR_OWNERS, skinId }),
    })),
  { skin: (row) => [row.skinId] },
)
