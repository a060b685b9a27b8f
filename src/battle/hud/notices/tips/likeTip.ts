/*
 * Fills the tip that appears when one player likes, thanks or answers another. The like's type
 * picks a pair of config readers, one for phrases and one for sounds, and the same index is used
 * in both so that text and voice match.
 */
import { CombatApi } from '#battle/context/CombatApi'
import type { LikePush } from '#battle/define/pushes'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { seatOf } from '#battle/hud/notices/tips/players'
import { BattleLikeType, LikeSound, USER_SEX } from '#common/define/Enums'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { centred } from '#framework/ui/centred'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { BattleMiscConfig } from '#tables/readers/BattleMiscConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { selectPageIfThere } from '#widgets/selectPage'

/** The pages for nobles come after these pages for everybody. */
const NOBLE_PAGES = 3

const LISTS = {
  [BattleLikeType.LIKE]: ['likeContentList', 'getLikeSoundList'],
  [BattleLikeType.THANKS]: ['thankContentList', 'getThankSoundList'],
  [BattleLikeType.REPLY_LIKE]: ['replyLikeContentList', 'getReplyLikeSoundList'],
} as const

export function fillLike(view: FuiComponent, like: LikePush): void {
  const { userID, likeUserID, likeType, index, sex } = like
  centred(view)
  // An unlisted type borrows the phrases and sounds of LIKE, but its own number still picks the
  // page below.
  const [phrases, sounds] = LISTS[likeType] ?? LISTS[BattleLikeType.LIKE]
  const isReply = likeType === BattleLikeType.REPLY_LIKE

  // A missing or zero sex takes the man's list. An index without an entry plays nothing, and the
  // text is still set.
  const sound = BattleMiscConfig.inst[sounds](sex || USER_SEX.MAN)?.[index]
  if (sound && LocalStorageMgr.instance.getLikeSound() === LikeSound.OPEN) SoundMgr.instance.playEffect(sound)

  const receiver = isReply ? '' : `${seatOf(likeUserID)}号`
  setTexts(view, { txtIndex: `${seatOf(userID)}号`, msgTxt: tagged`${receiver}：${Tagged.of(BattleMiscConfig.inst[phrases]?.[index])}` })
  const isNoble = NoblePrivilegeConfig.inst.canShowLike(CombatApi.battleProxy.getRoleInfo(userID)?.noble)
  // A type of 1 gives page 1 to everybody else and page 4 to a noble.
  selectPageIfThere(view, 'typeC', likeType + (isNoble ? NOBLE_PAGES : 0))
}
