/** Follows, likes and blocks. Each is stored with both players, so those with residents are kept over a restart. */
import { ByteTool } from '#common/ByteTool'
import { BYTE_DEFINE, FRIENDINDEX, GameModeID, USER_STATUS } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import { cardOf } from '#server/cards'
import type { Game } from '#server/Game'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { Resident } from '#server/residents'
import { personsMatchOf, WATCH_DELAY, watchTimeOf } from '#server/tv/liveBattles'

/** Since when, in s, by user id. */
type Since = Record<string, number>

/** What somebody did in the battle after which he liked the player. */
export interface Like {
  userID: string
  time: number
  roleID: number
  koCnt: number
  killCnt: number
  openSafeCnt: number
  cureCnt: number
}

interface Ties {
  follows: Since
  fans: Since
  black: Since
  likes: Like[]
  /** Players who have rescued this one, and how often. */
  rescuers: { targetId: string; count: number; time: number }[]
}

const HOUR = 3600
const MAX_LIKES = 50
const MAX_RESCUERS = 20

export const FIRST_FOLLOWS = ['9001', '9002', '9003', '9008', '9009', '9011']
export const FIRST_FANS = ['9004', '9012', '9001', '9002', '9003', '9005', '9008', '9011']
export const FIRST_LIKES = [
  { userID: '9005', hours: 2, roleID: 103, openSafeCnt: 1, cureCnt: 3 },
  { userID: '9003', hours: 30, roleID: 308, koCnt: 7, killCnt: 4 },
  { userID: '9002', hours: 220, roleID: 101, cureCnt: 2 },
]
const FIRST_RESCUERS = ['9007', '9006', '9005']

/** When a seasoned guest first came to this server; his record begins a month earlier. */
export function arrivalOf(player: Player): number {
  return player.userInfo.firstLoginTime + 30 * DAY_SECONDS
}

function firstTies(player: Player): Ties {
  if (!isSeasoned(player.kind)) return { follows: {}, fans: {}, black: {}, likes: [], rescuers: [] }
  const now = arrivalOf(player)
  const dayByDay = (ids: string[]) => Object.fromEntries(ids.map((id, i) => [id, now - (i + 1) * DAY_SECONDS]))
  return {
    follows: dayByDay(FIRST_FOLLOWS),
    fans: dayByDay(FIRST_FANS),
    black: {},
    likes: FIRST_LIKES.map(({ hours, ...like }) => ({ koCnt: 0, killCnt: 0, openSafeCnt: 0, cureCnt: 0, ...like, time: now - hours * HOUR })),
    rescuers: FIRST_RESCUERS.map((targetId, i) => ({ targetId, count: 3 - i, time: now - (i + 1) * DAY_SECONDS })),
  }
}

export function tiesOf(player: Player): Ties {
  return player.part('ties', () => firstTies(player))
}

export function isFollowing(player: Player, other: Player): boolean {
  return other.userID in tiesOf(player).follows || player.userID in tiesOf(other).fans
}

export function areFriends(a: Player, b: Player): boolean {
  return isFollowing(a, b) && isFollowing(b, a)
}

export function hasBlocked(player: Player, other: Pick<Player, 'userID'>): boolean {
  return other.userID in tiesOf(player).black
}

/** Whether one of the two has blocked the other. Then nothing brings them together unasked. */
export function isBlockBetween(a: Player, b: Player): boolean {
  return hasBlocked(a, b) || hasBlocked(b, a)
}

/** Whether this privacy switch of the player is on. */
export function forbids(player: Player, flag: FRIENDINDEX): boolean {
  return (((player.userInfo.friendIndex ?? 0) >> (flag - 1)) & 1) === 1
}

function addTo(player: Player, changes: Record<string, number>, game: Game): void {
  const sums = Object.entries(changes).map(([field, change]) => [field, Math.max(0, (player.userInfo[field] ?? 0) + change)])
  updateUser(player, Object.fromEntries(sums), game)
}

export function follow(player: Player, other: Player, game: Game): void {
  if (isFollowing(player, other)) return
  delete tiesOf(player).black[other.userID]
  tiesOf(player).follows[other.userID] = game.seconds
  tiesOf(other).fans[player.userID] = game.seconds
  addTo(player, { followNum: 1, newFollowNum: 1 }, game)
  addTo(other, { fansNum: 1, newFansNum: 1 }, game)
}

export function unfollow(player: Player, other: Player, game: Game): void {
  if (!isFollowing(player, other)) return
  delete tiesOf(player).follows[other.userID]
  delete tiesOf(other).fans[player.userID]
  addTo(player, { followNum: -1 }, game)
  addTo(other, { fansNum: -1 }, game)
}

/** What a resident has got from the player, by user id. */
function givenBy(player: Player): Record<string, { charm: number; likeNum: number } | undefined> {
  return player.part('given', () => ({}))
}

/** Residents are made anew with each run of the server, so the player keeps what they have got from him. */
export function noteGiven(player: Player, other: Player, gain: { charm?: number; likeNum?: number }): void {
  if (!(other instanceof Resident)) return
  const { charm, likeNum } = givenBy(player)[other.userID] ?? { charm: 0, likeNum: 0 }
  givenBy(player)[other.userID] = { charm: charm + (gain.charm ?? 0), likeNum: likeNum + (gain.likeNum ?? 0) }
}

/** Adds what the player has changed in a resident's counts before the server was started. */
export function restoreCounts(resident: Resident, player: Player, game: Game): void {
  const [now, first] = [tiesOf(player), firstTies(player)]
  const change = (ties: 'follows' | 'fans') => Number(resident.userID in now[ties]) - Number(resident.userID in first[ties])
  addTo(resident, { fansNum: change('follows'), followNum: change('fans'), ...givenBy(player)[resident.userID] }, game)
}

export function noteLike(liked: Player, liker: Player, { roleID = 0, koCnt = 0, killCnt = 0, openSafeCnt = 0, cureCnt = 0 }: Request, game: Game): void {
  const ties = tiesOf(liked)
  ties.likes = [{ userID: liker.userID, time: game.seconds, roleID, koCnt, killCnt, openSafeCnt, cureCnt }, ...ties.likes].slice(0, MAX_LIKES)
  addTo(liked, { likeNum: 1, newLikeNum: 1 }, game)
  noteGiven(liker, liked, { likeNum: 1 })
}

/** A mark of news, which the client shows as a red dot. */
export function setNews(player: Player, flag: BYTE_DEFINE, value: 0 | 1, game: Game): void {
  const news = player.part('news', () => ({ astring: '' }))
  news.astring = ByteTool.setBytesBit(news.astring, flag, value)
  sendNews(player, game)
}

export function sendNews(player: Player, game: Game): void {
  const { astring } = player.part('news', () => ({ astring: '' }))
  if (astring) game.push(player, 'msgByteString', { astring })
}

/** Whoever has helped a player up is recommended to him, unless he doesn't want that or is followed already. */
export function noteRescues(rescuer: Player, rescued: readonly string[], game: Game): void {
  if (forbids(rescuer, FRIENDINDEX.FORBIDRECOMMEND)) return
  for (const player of rescued.flatMap((userID) => game.findPlayer(userID) ?? [])) {
    if (isFollowing(player, rescuer) || hasBlocked(player, rescuer)) continue
    const ties = tiesOf(player)
    const others = ties.rescuers.filter(({ targetId }) => targetId !== rescuer.userID)
    const count = 1 + (ties.rescuers.find(({ targetId }) => targetId === rescuer.userID)?.count ?? 0)
    ties.rescuers = [{ targetId: rescuer.userID, count, time: game.seconds }, ...others].slice(0, MAX_RESCUERS)
    setNews(player, BYTE_DEFINE.FRIEND_NEW_RECOMMEND, 1, game)
  }
}

/** A card with the grades and the colour of his words, as a chat line shows its sender. */
export function speakerOf(player: Player): Body {
  const { modeData, raceFrameID } = player.userInfo
  return { ...cardOf(player), modeData, raceFrameID }
}

/** By this clients know whether his battle can be watched. That of a resident begins only when somebody asks to watch it. */
function battleFieldsOf(player: Player, game: Game): Body {
  if (game.statusOf(player) !== USER_STATUS.OnlineBattle) return {}
  if (player instanceof Resident) return { battleStartTime: game.now() - 2 * WATCH_DELAY * 1000 }
  const match = personsMatchOf(player.userID, game)
  if (!match) return {}
  // It takes some stars, on whichever ladder. The grade that he shows stands in `modeData`.
  const most = (field: 'humanStar' | 'ghostStar') => Math.max(0, ...Object.values<Body>(player.userInfo.modeData).map((games) => games[field] ?? 0))
  return { battleStartTime: match.startTime, battleWatchTime: watchTimeOf(match), humanStar: most('humanStar'), ghostStar: most('ghostStar') }
}

/** The entry of `other` in a list that `viewer` sees. */
export function friendCardOf(other: Player, viewer: Player, game: Game): Body {
  const { modeData, displayType, friendIndex = 0, creditScore, charm, loginTime, lastLogoutTime = loginTime, city = '', province = '' } = other.userInfo
  const { humanStar = 0, ghostStar = 0, humanGameCnt = 0, ghostGameCnt = 0, humanWinCnt = 0, ghostWinCnt = 0 } = modeData[displayType] ?? {}
  // Custom rooms ask for games of the free mode, whichever ladder the player shows.
  const { humanNomalCnt = 0 } = modeData[GameModeID.free] ?? {}
  const status = game.statusOf(other)
  const isAwayResident = other instanceof Resident && status === USER_STATUS.Offline
  return {
    ...speakerOf(other),
    humanStar,
    ghostStar,
    humanGameCnt,
    ghostGameCnt,
    humanWinCnt,
    ghostWinCnt,
    humanNomalCnt,
    friendIndex,
    creditScore,
    charm,
    city,
    province,
    ...battleFieldsOf(other, game),
    status,
    lastLogoutTime: isAwayResident ? loginTime - 5 * HOUR : lastLogoutTime,
    isFriend: areFriends(viewer, other),
    roomID: game.rooms.of(other)?.roomID ?? 0,
    combatID: 0,
    createTime: 0,
  }
}

export function cardsOf(since: Since, viewer: Player, game: Game): Body[] {
  return Object.entries(since).flatMap(([userID, createTime]) => {
    const other = game.findPlayer(userID)
    return other ? { ...friendCardOf(other, viewer, game), createTime } : []
  })
}

/** Residents and real players, but for this one. */
export function othersOf(player: Player, game: Game): Player[] {
  return game.everybody.filter((other) => other !== player)
}
