/** Requests that show or change a player's profile. */
import { DISPLAY_TYPE, FRIENDINDEX, ItemId, USER_SEX } from '#common/define/Enums'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse, refuseUnknown } from '#server/answers'
import { changeAmount, findItem, isOwnedForEver, roleOfSkin, updateUser } from '#server/belongings'
import { cardOf } from '#server/cards'
import type { Game } from '#server/Game'
import { KICKED } from '#server/managers/penalties'
import { objectionToName } from '#server/names'
import type { Player } from '#server/Player'
import { forbids } from '#server/social/ties'
import { rows } from '#server/tables'

const HIDDEN_PROFILE = 2
const MAX_SIGNATURE_LENGTH = 30
const SIGNATURE_LEVEL = 8
/** By the `type` of `resetNewLabel`, from 1. */
const NEW_COUNTS = ['newFansNum', 'newFollowNum', 'newLikeNum']

/**
 * The keys decide which fields of the record others get to see, and the values stand in for
 * missing ones. A new field of `userInfo` stays private until it is listed here.
 */
const NO_DETAILS = {
  signature: '',
  province: '',
  country: '',
  gagReason: '',
  sealReason: '',
  useTitle: undefined,
  achievement: undefined,
  useRole: undefined,
  followNum: 0,
  fansNum: 0,
  likeNum: 0,
  creditScore: 0,
  gagEndTime: 0,
  sealEndTime: 0,
  friendIndex: 0,
  pid: 0,
  modeData: {},
}
const NO_GAMES = { totalGameCnt: 0, humanGameCnt: 0, ghostGameCnt: 0, humanWinCnt: 0, ghostWinCnt: 0, humanStar: 0, ghostStar: 0 }

/** The fields that `blank` has, with the record's values where there are any. */
function pick(record: Body | undefined, blank: Body): Body {
  // Only null and undefined give way to the blank value; a 0 or an empty text of the record is
  // kept.
  return Object.fromEntries(Object.entries(blank).map(([field, nothing]) => [field, record?.[field] ?? nothing]))
}

/** All that anybody may know of a player. */
function detailsOf(player: Player, game: Game): Body {
  const { userInfo } = player
  // Of each role only the id and `equipsValue` go out.
  const roleData = Object.fromEntries(Object.values<Body>(userInfo.roleData).map(({ id, equipsValue }) => [id, { equipsValue }]))
  const games = pick(userInfo.modeData[userInfo.displayType], NO_GAMES)
  // A kick uses the fields of a seal, but a kicked player can still be sealed.
  const notSealed = userInfo.isFreezed === KICKED.isFreezed && { sealEndTime: 0, sealReason: '' }
  // Later parts win, so `notSealed` has to follow the record's own fields, or a kick would look
  // like a seal.
  return { ...cardOf(player), ...pick(userInfo, NO_DETAILS), ...notSealed, ...games, roleData, status: game.statusOf(player) }
}

/** `itemRid`: the card, if the player has chosen one. */
const rename: Answer = (player, { userName, itemRid }, game) => {
  // The name is judged before the card is taken, so a refused name costs nothing.
  const objection = objectionToName(userName, game)
  if (objection) return objection
  const card = itemRid ? findItem(player, itemRid) : player.userInfo.packData.find(({ id }: Body) => id === ItemId.RENAME_CARD)
  // `itemRid` may point at any entry of the bag, so the kind is checked here; this also catches a
  // player without a card.
  if (card?.id !== ItemId.RENAME_CARD) return refuse('改名需要一张改名卡')
  changeAmount(player, card, -1, game)
  updateUser(player, { userName }, game)
}

/** The signature counts as reviewed from the next day on. */
const sign: Answer = (player, { pendingSignature = '' }, game) => {
  if (player.userInfo.maxRoleLevel < SIGNATURE_LEVEL) return refuse(`任意角色达到${SIGNATURE_LEVEL}级后才能设置签名`)
  // `length` counts UTF-16 units, so many emoji count as two or more.
  if (pendingSignature.length > MAX_SIGNATURE_LENGTH) return refuse('签名太长了')
  updateUser(player, { pendingSignature }, game)
}

export const profileAnswers: Answers = {
  getUserDetails(player, { userID }, game) {
    const other = game.findPlayer(userID)
    if (!other) return refuseUnknown(userID)
    // The player himself and those with `privilege` see the details even when they are forbidden.
    if (forbids(other, FRIENDINDEX.FORBIDDETAIL) && other !== player && !player.userInfo.privilege)
      return { code: HIDDEN_PROFILE, userInfo: { ...cardOf(other), status: game.statusOf(other) } }
    return { code: 0, userInfo: detailsOf(other, game) }
  },

  changeUserInfo(player, request, game) {
    // One request changes one thing: with both a name and a sex in it, only the name is handled.
    if ('userName' in request) return rename(player, request, game)
    if ('pendingSignature' in request) return sign(player, request, game)
    if (request.sex !== USER_SEX.MAN && request.sex !== USER_SEX.WOMAN) return refuse('参数错误')
    updateUser(player, { sex: request.sex }, game)
  },

  changeAvatar(player, { url }, game) {
    const row = rows('avatar').find(({ avatar }) => avatar === url)
    // An avatar without a `skinId` is free for all; the others need the skin for good, not just
    // for some days.
    if (!row || (row.skinId && !isOwnedForEver(roleOfSkin(player, row.skinId)?.skins[row.skinId]))) return refuse('尚未拥有该头像')
    updateUser(player, { avatar: row.avatar }, game)
  },

  setDisplayType(player, { displayType }, game) {
    // `detailsOf` looks up `modeData` by this value, so no other may be stored.
    if (displayType !== DISPLAY_TYPE.dan && displayType !== DISPLAY_TYPE.free) return refuse('参数错误')
    updateUser(player, { displayType }, game)
  },

  resetNewLabel(player, { type }, game) {
    // Type 2 clears `newFollowNum` alone, no type or 0 clears all three, and a type above 3 clears
    // none.
    const counts = NEW_COUNTS.filter((_, i) => !type || type === i + 1)
    updateUser(player, Object.fromEntries(counts.map((field) => [field, 0])), game)
  },
}
